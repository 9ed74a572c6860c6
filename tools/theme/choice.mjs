// Draws what players see when they choose a target: the frames of portraits by element, with 00 for players who know of none
// yet, and the marks that say whom a skill reaches. They are in the atlas "BattleHUD" under the names that the game asks for.
//
//     cd tools/theme && node choice.mjs
//
// It needs rsvg-convert.
import "./needs.mjs";
import { execFileSync } from "node:child_process";

const atlas = new URL("../../content/atlases/BattleHUD/", import.meta.url).pathname;

function draw(name, width, height, body) {
    execFileSync("rsvg-convert", ["-w", width * 2, "-h", height * 2, "-o", `${atlas}${name}.png`], {
        input: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${body}</svg>` });
}

const elements = { "00": ["#D6E2DC", "#8FA9A4"], "01": ["#7CC0F8", "#2F86D6"], "02": ["#FFA27C", "#D9542B"], "03": ["#9CD27C", "#4E9A3A"],
    "04": ["#FFE08A", "#E0A92E"], "05": ["#BE92EC", "#7A45B8"] };
for (const [number, [high, low]] of Object.entries(elements)) {
    const shape = "M15 4 H69 Q80 4 80 15 V69 Q80 80 69 80 H52 L42 91 L32 80 H15 Q4 80 4 69 V15 Q4 4 15 4 Z";
    draw(`portrait_${number}`, 84, 96, `
        <defs><linearGradient id="rim" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient></defs>
        <path fill-rule="evenodd" fill="url(#rim)" stroke="#0B1D22" stroke-width="2.5" stroke-linejoin="round"
            d="${shape} M17 10 Q10 10 10 17 V67 Q10 74 17 74 H67 Q74 74 74 67 V17 Q74 10 67 10 Z"/>
        <path fill="none" stroke="#FFF6DC" stroke-opacity="0.75" stroke-width="1.2" d="M15 6.2 H69 Q77.8 6.2 77.8 15"/>`);
}

const star = Array.from({ length: 10 }, (_, i) => {
    const angle = (i / 5 - 0.5) * Math.PI, reach = i % 2 ? 3.2 : 7.4;
    return `${14 + reach * Math.cos(angle)},${14 + reach * Math.sin(angle)}`;
}).join(" ");
const marks = {
    stage_icon01: ["#F07A52", "#A8321C", `<circle cx="14" cy="14" r="5.2" fill="none" stroke="#FFF3D9" stroke-width="2.2"/>
        <path d="M14 5.4V10M14 18V22.6M5.4 14H10M18 14H22.6" stroke="#FFF3D9" stroke-width="2.2" stroke-linecap="round"/>`],
    stage_icon02: ["#86C860", "#35752A", `<path d="M14 7.4V20.6M7.4 14H20.6" stroke="#FFF3D9" stroke-width="4.2" stroke-linecap="round"/>`],
    stage_icon03: ["#6FB4E6", "#22609A", `<polygon points="${star}" fill="#FFF3D9" stroke="#FFF3D9" stroke-width="1" stroke-linejoin="round"/>`],
};
for (const [name, [high, low, sign]] of Object.entries(marks))
    draw(name, 28, 28, `
        <defs><linearGradient id="fill" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient></defs>
        <circle cx="14" cy="14" r="12.2" fill="url(#fill)" stroke="#0B1D22" stroke-width="2"/>${sign}`);

// Covers a skill while it cools down. Its shade is its own, so that the seconds on it stay bright.
draw("cooldown", 60, 60, `<rect width="60" height="60" rx="9" fill="#08161C" fill-opacity="0.75"/>`);
