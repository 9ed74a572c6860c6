// Draws pictures for battles: the trees, the ruins or the gallery of a castle that pass by between two zones of a stage, whose
// ends fit together, and speech bubbles.
//
//     cd tools/theme && node battle.mjs
//
// It needs rsvg-convert.
import "./needs.mjs";
import { execFileSync } from "node:child_process";

const width = 1024, height = 192;
let seed = 5;
const random = () => (seed = (seed * 16807) % 2147483647) / 2147483647;

function tree(x, size, color) {
    const layer = (y, wide, high) => `<path d="M${x - wide},${y} Q${x - wide * 0.3},${y - high * 0.45} ${x},${y - high} Q${x + wide * 0.3},${y - high * 0.45} ${x + wide},${y} Q${x},${y + 10} ${x - wide},${y} Z"/>`;
    const foot = height - 6;
    return `<g fill="${color}"><rect x="${x - 4}" y="${foot - 24 * size}" width="8" height="${26 * size}"/>
        ${layer(foot - 18 * size, 34 * size, 62 * size)}${layer(foot - 52 * size, 27 * size, 54 * size)}${layer(foot - 84 * size, 19 * size, 46 * size)}</g>`;
}
function row(count, least, most, color) {
    let trees = "";
    for (let i = 0; i < count; i++) {
        const x = (i + 0.2 + 0.6 * random()) * width / count, size = least + (most - least) * random();
        for (const place of [x - width, x, x + width]) trees += tree(place, size, color); // also beyond the edges
    }
    return trees;
}
function picture(name, width, height, body) {
    const file = new URL(`../../content/pictures/theme/${name}.png`, import.meta.url).pathname;
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${body}</svg>`;
    execFileSync("rsvg-convert", ["-o", file], { input: svg });
}
picture("trees", width, height, `${row(15, 0.85, 1.25, "#2B5F5C")}${row(10, 0.7, 1.3, "#1B4850")}
    <rect y="${height - 12}" width="${width}" height="12" fill="#1B4850"/>`);

// Tall windows with bars in a wall, pillars before it, and a banner on every second pillar.
const bay = 128, high = 256, far = "#2B5F5C", near = "#1B4850";
let walls = "", pillars = "";
for (let x = 0; x <= width; x += bay) { // the last pillar is the other half of the first one
    const middle = x + bay / 2;
    walls += `<path fill="${far}" fill-rule="evenodd" d="M${x},0 h${bay} V${high} h${-bay} Z M${middle - 27},190 V84 Q${middle - 27},56 ${middle},40 Q${middle + 27},56 ${middle + 27},84 V190 Z"/>
        <path stroke="${far}" stroke-width="4" d="M${middle},40 V190 M${middle - 27},92 h54 M${middle - 27},124 h54 M${middle - 27},156 h54"/>`;
    pillars += `<path fill="${near}" d="M${x - 26},0 h52 v14 h-8 l-6,12 v198 l8,10 v12 h-40 v-12 l8,-10 V26 l-6,-12 h-8 Z"/>`;
    if (x / bay % 2) pillars += `<path fill="#C9973F" d="M${x - 9},44 h18 v74 l-9,-10 l-9,10 Z"/>`;
}
picture("gallery", width, high, `${walls}${pillars}<rect y="${high - 12}" width="${width}" height="12" fill="${near}"/>`);

// Arches that have lost a stone or two, with an older row behind them.
const span = 256;
let ruins = "";
for (const [color, lift, shift] of [[far, 28, -90], [near, 0, 0]])
    for (let i = -1; i <= width / span; i++) {
        const x = i * span + shift, foot = high - 8, top = 108 - lift, whole = (i + 4) % 4; // as broken as four bays farther on
        const column = (at, high) => `<path d="M${at - 17},${foot} v-12 h6 V${high + 14} h-6 v-14 h34 v14 h-6 V${foot - 12} h6 v12 Z"/>`;
        ruins += `<g fill="${color}">${column(x + 40, top)}${column(x + 168, whole === 2 ? top + 62 : top)}`;
        if (whole !== 2) ruins += `<path d="M${x + 23},${top} Q${x + 27},${top - 66} ${x + 104},${top - 72} ${whole === 1 ? `L${x + 118},${top - 46}` : `Q${x + 181},${top - 66} ${x + 185},${top} h-30 Q${x + 150},${top - 42} ${x + 104},${top - 46}`} Q${x + 58},${top - 42} ${x + 53},${top} Z"/>`;
        ruins += `<rect x="${x + 204}" y="${foot - 26}" width="38" height="26" rx="5"/><rect x="${x + 214}" y="${foot - 44}" width="24" height="20" rx="4"/></g>`;
    }
picture("ruins", width, high, `${ruins}<rect y="${high - 12}" width="${width}" height="12" fill="${near}"/>`);

const paper = `fill="#FFF8E6" stroke="#7C5A34" stroke-width="5" stroke-linejoin="round"`;
picture("speech", 512, 192, `<path ${paper} d="M40,6 H472 Q506,6 506,40 V116 Q506,150 472,150 H276 L250,186 L236,150 H40 Q6,150 6,116 V40 Q6,6 40,6 Z"/>`);
let spikes = "";
for (let i = 0; i < 36; i++) {
    const angle = i * Math.PI / 18, far = i % 2 ? 0.84 : 1;
    spikes += `${i ? "L" : "M"}${256 + 248 * far * Math.cos(angle)},${96 + 90 * far * Math.sin(angle)} `;
}
picture("shout", 512, 192, `<path ${paper} d="${spikes}Z"/>`);
