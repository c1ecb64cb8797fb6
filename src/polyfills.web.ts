// Browsers have what the phone's script engine lacks, but not all of its controls.
import './platform/hiddenPages.web';
import './platform/keyboard.web';
