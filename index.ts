import './src/polyfills';
import './src/start/openApp';
