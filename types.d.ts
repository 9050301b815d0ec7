/// <reference types="expo/types" />
declare module 'echarts/lib/*'
