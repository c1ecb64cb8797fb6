// The empty app borrows the packages of the project, so both are built with the same versions.
const { getDefaultConfig } = require('expo/metro-config');
const { resolve } = require('node:path');

const config = getDefaultConfig(__dirname);
config.watchFolders = [resolve(__dirname, '../../node_modules')];
config.resolver.nodeModulesPaths = [resolve(__dirname, '../../node_modules')];

module.exports = config;
