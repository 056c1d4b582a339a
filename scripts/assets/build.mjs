/*
 * Generates the fonts, flags and logo under `www`, one after the other, and then copies the
 * licences of the packages they are made from. A step that throws ends the run, and files written
 * before it stay.
 */
import { copyFileSync } from 'node:fs';
import { buildFlags } from './flags.mjs';
import { buildIconFont, buildTextFont } from './fonts.mjs';
import { buildLogo } from './logo.mjs';

/**
 * Addresses start from this script's place, so the build works from any current directory.
 */
const www = (path) => new URL(`../../www/${path}`, import.meta.url);
const packages = (path) => new URL(`node_modules/${path}`, import.meta.url);

buildIconFont(www('fonts/mobile.ttf'));
await buildTextFont('300Light', www('fonts/roboto-300.ttf'));
await buildTextFont('400Regular', www('fonts/roboto-400.ttf'));
await buildTextFont('500Medium', www('fonts/roboto-500.ttf'));
buildFlags(www('css/flags.css'));
buildLogo(www('img/logo.png'));

copyFileSync(packages('@phosphor-icons/core/LICENSE'), www('fonts/mobile-license.txt'));
copyFileSync(packages('@expo-google-fonts/roboto/LICENSE_FONT'), www('fonts/roboto-license.txt'));
copyFileSync(packages('flag-icons/LICENSE'), www('css/flags-license.txt'));
