// Draws the pictures of the theme: frames, buttons, bars and icons of the atlas "theme", and the background.
//
//     cd tools/theme && npm install && node draw.mjs
//
// It needs rsvg-convert (package librsvg2-bin). The pictures are kept in content/, so the game builds without it.
// A picture drawn by hand may simply take the place of one of these: then take its line out here, and tell its borders
// in sprites.txt through `border` below.
import "./needs.mjs";
import { execFileSync } from "node:child_process";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";

const content = new URL("../../content/", import.meta.url).pathname;
const atlas = content + "atlases/theme/";
const density = 2; // pixels for each unit

// ---- The palette; content/theme.txt names the colours that texts and tints use ----

const c = {
    ink: "#3B2A1E", brown: "#5E4226", bark: "#7C5A34",
    paper: "#F4E8CC", paperLow: "#E6D3A8", paperEdge: "#C9AA72",
    gold: "#F0BE57", goldHigh: "#FFE9B0", goldLow: "#C27F26", goldEdge: "#7A4713",
    ember: "#E0703A", emberHigh: "#FFB583", emberLow: "#A63F1B", emberEdge: "#5F1F0C",
    teal: "#2B6468", tealHigh: "#5FA3A0", tealLow: "#174248", tealEdge: "#0B262C", night: "#0E2A31",
};

// ---- Tools ----

const lines = [];

function render(path, width, height, body, defs = "") {
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 ${width} ${height}">
        <defs>${common}${defs}</defs>${body}</svg>`;
    execFileSync("rsvg-convert", ["-w", width * density, "-h", height * density, "-o", path], { input: svg });
}

// A sprite; its border is what a nine-patch keeps unstretched: left, right, lower, upper.
function sprite(name, width, height, border, body, defs) {
    render(atlas + name + ".png", width, height, body, defs);
    if (border) lines.push(`${name} ${border.length === 1 ? Array(4).fill(border[0]).join(" ") : border.join(" ")}`);
}

const down = (id, ...stops) => `<linearGradient id="${id}" x1="0" y1="0" x2="0" y2="1">${stops
    .map(([at, color, opacity = 1]) => `<stop offset="${at}" stop-color="${color}" stop-opacity="${opacity}"/>`).join("")}</linearGradient>`;
const round = (x, y, width, height, radius, rest) => `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" ${rest}/>`;

const common = `
    <filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="3"/></filter>
    <filter id="softer" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="6"/></filter>
    <filter id="fine" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="1"/></filter>
    <filter id="hand" x="-5%" y="-5%" width="110%" height="110%">
        <feTurbulence type="fractalNoise" baseFrequency="0.035" numOctaves="2" seed="7" result="noise"/>
        <feDisplacementMap in="SourceGraphic" in2="noise" scale="2.4" xChannelSelector="R" yChannelSelector="G"/>
    </filter>
    <filter id="mottled" x="0" y="0" width="100%" height="100%">
        <feTurbulence type="fractalNoise" baseFrequency="0.022 0.03" numOctaves="4" seed="11" result="noise"/>
        <feColorMatrix in="noise" type="matrix" values="0 0 0 0 0.62  0 0 0 0 0.42  0 0 0 0 0.18  0 0 0 0.8 -0.33" result="stains"/>
        <feComposite in="stains" in2="SourceGraphic" operator="in" result="stains"/>
        <feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="stains"/></feMerge>
    </filter>
    ${down("paper", [0, "#FAF0D8"], [0.5, c.paper], [1, c.paperLow])}
    ${down("gold", [0, c.goldHigh], [0.45, c.gold], [1, c.goldLow])}
    ${down("goldRim", [0, "#FFE3A0"], [0.5, "#D99A3A"], [1, "#8A5519"])}
    ${down("teal", [0, "#3B7A7C"], [0.5, c.teal], [1, c.tealLow])}
    ${down("night", [0, "#1B4850"], [1, c.night])}
    ${down("lit", [0, "#FFF3CF"], [1, "#F5CB78"])}
    ${down("ember", [0, c.emberHigh], [0.4, c.ember], [1, c.emberLow])}`;

mkdirSync(atlas, { recursive: true });
mkdirSync(content + "pictures/theme", { recursive: true });

// ---- Frames ----

// A sheet of parchment in a dark frame with a golden line.
function sheet(name, width, height, border, thick) {
    sprite(name, width, height, [border], `
        ${round(7, 10, width - 14, height - 16, 18, `fill="#000" opacity="0.45" filter="url(#softer)"`)}
        ${round(6, 6, width - 12, height - 12, 17, `fill="url(#night)" stroke="${c.tealEdge}" stroke-width="1.5"`)}
        ${round(6 + thick * 0.45, 6 + thick * 0.45, width - 12 - thick * 0.9, height - 12 - thick * 0.9, 13, `fill="none" stroke="url(#goldRim)" stroke-width="2.2"`)}
        <g filter="url(#hand)">${round(6 + thick, 6 + thick, width - 12 - 2 * thick, height - 12 - 2 * thick, 9, `fill="url(#paper)" filter="url(#mottled)"`)}</g>
        ${round(7 + thick, 7 + thick, width - 14 - 2 * thick, height - 14 - 2 * thick, 8, `fill="none" stroke="${c.bark}" stroke-opacity="0.35" stroke-width="3" filter="url(#fine)"`)}
        ${[[0, 0], [1, 0], [0, 1], [1, 1]].map(([x, y]) => {
            const at = 6 + thick * 0.5, cx = x ? width - at - 3 : at + 3, cy = y ? height - at - 3 : at + 3;
            return `<circle cx="${cx}" cy="${cy}" r="${thick * 0.42}" fill="url(#gold)" stroke="${c.goldEdge}" stroke-width="1.2"/>
                <circle cx="${cx - 1}" cy="${cy - 1.4}" r="${thick * 0.13}" fill="#fff" opacity="0.8"/>`;
        }).join("")}`);
}
sheet("frame.window", 256, 192, 40, 13);
sheet("frame.box", 192, 128, 32, 10);

// Dark glass for what lies over a scene; lists and bars stand on it.
sprite("frame.panel", 96, 96, [24], `
    ${round(5, 7, 86, 85, 14, `fill="#000" opacity="0.35" filter="url(#soft)"`)}
    ${round(4, 4, 88, 88, 14, `fill="url(#night)" fill-opacity="0.93"`)}
    ${round(5.2, 5.2, 85.6, 85.6, 13, `fill="none" stroke="${c.tealHigh}" stroke-opacity="0.55" stroke-width="1.6"`)}
    ${round(4, 4, 88, 88, 14, `fill="none" stroke="${c.tealEdge}" stroke-width="1.4"`)}`);

// A hollow in the parchment.
sprite("frame.inset", 96, 96, [20], `
    ${round(2, 2, 92, 92, 11, `fill="#CDB07A" fill-opacity="0.55"`)}
    ${round(3, 4, 90, 91, 10, `fill="none" stroke="${c.brown}" stroke-opacity="0.45" stroke-width="4" filter="url(#fine)"`)}
    ${round(2, 2, 92, 92, 11, `fill="none" stroke="${c.bark}" stroke-opacity="0.6" stroke-width="1.4"`)}
    <path d="M12 94.6 H84" stroke="#fff" stroke-opacity="0.5" stroke-width="1.2"/>`);

// A row of a list; the one that is chosen glows.
for (const [name, fill, rim] of [["frame.row", "url(#paper)", c.bark], ["frame.row.on", "url(#lit)", c.goldLow]])
    sprite(name, 96, 80, [20], `
        ${round(4, 6, 88, 70, 11, `fill="#2A1A0C" opacity="0.4" filter="url(#soft)"`)}
        ${round(4, 4, 88, 69, 11, `fill="${fill}" stroke="${rim}" stroke-width="1.8"`)}
        ${round(6, 6, 84, 65, 9, `fill="none" stroke="#fff" stroke-opacity="0.5" stroke-width="1.4"`)}`);

// The place of a hero or an item: a dark hollow, and a rim over the picture that takes the colour of its rank.
sprite("card", 96, 96, [18], `
    ${round(3, 4, 90, 90, 12, `fill="#000" opacity="0.4" filter="url(#fine)"`)}
    ${round(3, 3, 90, 90, 12, `fill="url(#night)" stroke="${c.tealEdge}" stroke-width="1.5"`)}
    <ellipse cx="48" cy="44" rx="34" ry="30" fill="${c.tealHigh}" opacity="0.28" filter="url(#softer)"/>`);
sprite("card.rim", 96, 96, [18], `
    ${round(5.5, 5.5, 85, 85, 10, `fill="none" stroke="#000" stroke-opacity="0.45" stroke-width="6.5"`)}
    ${round(5, 5, 86, 86, 10.5, `fill="none" stroke="url(#white)" stroke-width="4.6"`)}
    ${round(3.6, 3.6, 88.8, 88.8, 11.5, `fill="none" stroke="#fff" stroke-opacity="0.7" stroke-width="1"`)}`,
    down("white", [0, "#fff"], [0.5, "#DDD"], [1, "#999"]));
sprite("card.chosen", 112, 112, [26], `
    ${round(11, 11, 90, 90, 13, `fill="none" stroke="#FFC95C" stroke-width="9" opacity="0.9" filter="url(#soft)"`)}
    ${round(10, 10, 92, 92, 14, `fill="none" stroke="#FFF0C4" stroke-width="3.4"`)}`);

// Invitations: small ones for prices, and a large one that hides who comes. The seal tells what it is worth.
function letter(name, width, height, seal, sealLow, border) {
    const flap = height * 0.42, r = width * 0.17, x = width / 2, y = flap;
    sprite(name, width, height, border, `
        ${round(2, 2, width - 4, height - 4, width * 0.07, `fill="url(#paper)" stroke="${c.bark}" stroke-width="${width * 0.025}"`)}
        <path d="M${width * 0.05} ${height * 0.05} L${x} ${flap} L${width * 0.95} ${height * 0.05}" fill="none" stroke="#8A6A44" stroke-opacity="0.55" stroke-width="${width * 0.018}" stroke-linejoin="round"/>
        <path d="M${width * 0.05} ${height * 0.95} L${width * 0.36} ${height * 0.55} M${width * 0.95} ${height * 0.95} L${width * 0.64} ${height * 0.55}" stroke="#8A6A44" stroke-opacity="0.3" stroke-width="${width * 0.015}"/>
        <circle cx="${x}" cy="${y + r * 0.12}" r="${r}" fill="#000" opacity="0.35"/>
        <circle cx="${x}" cy="${y}" r="${r}" fill="url(#seal)" stroke="#2A1208" stroke-width="${width * 0.014}"/>
        <circle cx="${x}" cy="${y}" r="${r * 0.72}" fill="none" stroke="#fff" stroke-opacity="0.35" stroke-width="${width * 0.014}"/>
        <path d="M${x} ${y - r * 0.5} L${x + r * 0.16} ${y - r * 0.14} L${x + r * 0.5} ${y} L${x + r * 0.16} ${y + r * 0.14} L${x} ${y + r * 0.5} L${x - r * 0.16} ${y + r * 0.14} L${x - r * 0.5} ${y} L${x - r * 0.16} ${y - r * 0.14} Z" fill="#fff" opacity="0.8"/>`,
        down("seal", [0, seal], [1, sealLow]));
}
letter("letter", 40, 36, "#E8824A", "#9A3A18");
letter("letter.rare", 40, 36, "#7ACBFF", "#1E5AA0");
letter("letter.sealed", 152, 212, "#E8824A", "#9A3A18");
letter("letter.rare.sealed", 152, 212, "#7ACBFF", "#1E5AA0");

// A small mark to be coloured: levels in battles, zones of a stage. The rim is for those that stand out.
sprite("mark", 32, 32, [11], `
    ${round(1.5, 1.5, 29, 29, 8, `fill="url(#white)" stroke="#10191C" stroke-width="3"`)}
    ${round(3.8, 3.8, 24.4, 24.4, 5.8, `fill="none" stroke="#fff" stroke-opacity="0.55" stroke-width="1.4"`)}`,
    down("white", [0, "#fff"], [1, "#C8C8C8"]));
sprite("mark.rim", 36, 36, [13], `
    ${round(2, 2, 32, 32, 9.5, `fill="none" stroke="#3A2208" stroke-width="4"`)}
    ${round(2, 2, 32, 32, 9.5, `fill="none" stroke="url(#gold)" stroke-width="2.4"`)}`);

// A bubble for hints, with its tip to be set below.
sprite("bubble", 96, 80, [22], `
    ${round(5, 7, 86, 68, 13, `fill="#000" opacity="0.4" filter="url(#soft)"`)}
    ${round(5, 4, 86, 68, 13, `fill="#FFF8E6" stroke="${c.bark}" stroke-width="2"`)}`);
sprite("bubble.tip", 28, 20, null, `<path d="M2 0 L26 0 L14 17 Z" fill="#FFF8E6"/><path d="M2 0 L14 17 L26 0" fill="none" stroke="${c.bark}" stroke-width="2" stroke-linejoin="round"/>`);

// A ribbon for titles.
sprite("ribbon", 220, 72, [78, 78, 20, 20], `
    <g transform="translate(0,4)">
    <path d="M6 22 H44 V60 H6 L20 41 Z" fill="${c.emberLow}" stroke="${c.emberEdge}" stroke-width="2" stroke-linejoin="round"/>
    <path d="M214 22 H176 V60 H214 L200 41 Z" fill="${c.emberLow}" stroke="${c.emberEdge}" stroke-width="2" stroke-linejoin="round"/>
    <path d="M30 52 L44 60 V52 Z M190 52 L176 60 V52 Z" fill="${c.emberEdge}"/>
    ${round(30, 8, 160, 45, 5, `fill="#000" opacity="0.35" filter="url(#soft)"`)}
    ${round(30, 5, 160, 47, 5, `fill="url(#ember)" stroke="${c.emberEdge}" stroke-width="2"`)}
    <path d="M36 11 H184 M36 46 H184" stroke="${c.goldHigh}" stroke-opacity="0.75" stroke-width="1.6"/></g>`);

// ---- Buttons: a thick plate that sinks when it is pressed ----

function button(name, face, side, edge, shine) {
    for (const [state, sunk] of [["", 0], [".pressed", 4]]) {
        sprite(name + state, 96, 72, [24, 24, 28, 24], `
            ${round(5, 10, 86, 58, 17, `fill="#000" opacity="${sunk ? 0.25 : 0.45}" filter="url(#soft)"`)}
            ${round(4, 8, 88, 58, 17, `fill="${side}" stroke="${edge}" stroke-width="2"`)}
            ${round(4, 3 + sunk, 88, 57, 17, `fill="url(#${face})" stroke="${edge}" stroke-width="2"`)}
            ${round(7, 6 + sunk, 82, 51, 14, `fill="none" stroke="${shine}" stroke-opacity="0.6" stroke-width="1.6"`)}
            <path d="M18 ${10 + sunk} H78" stroke="#fff" stroke-opacity="${sunk ? 0.35 : 0.8}" stroke-width="3" stroke-linecap="round"/>`);
    }
}
button("button", "gold", "#8F5518", c.goldEdge, "#FFF3CF");
button("button.teal", "teal", c.tealEdge, "#071B20", "#8CCBC4");
button("button.ember", "ember", c.emberEdge, "#43150A", "#FFD0B0");

// Small and round: to close, to go back, to change a number.
for (const [name, face, edge, rim] of [["button.round", "teal", "#071B20", "url(#goldRim)"], ["button.round.ember", "ember", "#43150A", "url(#goldRim)"]])
    sprite(name, 64, 64, null, `
        <circle cx="32" cy="35" r="27" fill="#000" opacity="0.45" filter="url(#soft)"/>
        <circle cx="32" cy="31" r="27.5" fill="${edge}"/>
        <circle cx="32" cy="31" r="25" fill="${rim}"/>
        <circle cx="32" cy="31" r="21.5" fill="url(#${face})" stroke="${edge}" stroke-width="1.6"/>
        <path d="M17 23 A18 18 0 0 1 47 23" fill="none" stroke="#fff" stroke-opacity="0.35" stroke-width="3" stroke-linecap="round"/>`);

// Tabs stand on the upper edge of a frame.
for (const [name, fill, edge, shine, top] of [["tab", "url(#night)", c.tealEdge, c.tealHigh, 8], ["tab.on", "url(#paper)", c.bark, "#fff", 3]])
    sprite(name, 96, 60, [24, 24, 10, 24], `
        <path d="M5 60 V${top + 16} Q5 ${top} 21 ${top} H75 Q91 ${top} 91 ${top + 16} V60 Z" fill="${fill}" stroke="${edge}" stroke-width="2"/>
        <path d="M8.4 60 V${top + 17} Q8.4 ${top + 3} 22 ${top + 3} H74 Q87.6 ${top + 3} 87.6 ${top + 17} V60" fill="none" stroke="${shine}" stroke-opacity="0.55" stroke-width="1.5"/>`);

// ---- Switches, fields, bars ----

sprite("check", 44, 44, null, `
    ${round(4, 4, 36, 36, 9, `fill="#FBF2DC" stroke="${c.bark}" stroke-width="2.6"`)}
    ${round(6, 7, 32, 32, 7, `fill="none" stroke="${c.brown}" stroke-opacity="0.3" stroke-width="3" filter="url(#fine)"`)}`);
sprite("check.mark", 44, 44, null, `
    <path d="M10 23 L19 32 L36 10" fill="none" stroke="${c.emberEdge}" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>
    <path d="M10 23 L19 32 L36 10" fill="none" stroke="${c.ember}" stroke-width="5.4" stroke-linecap="round" stroke-linejoin="round"/>`);
sprite("radio", 44, 44, null, `<circle cx="22" cy="22" r="17.5" fill="#FBF2DC" stroke="${c.bark}" stroke-width="2.6"/><circle cx="22" cy="23" r="14.5" fill="none" stroke="${c.brown}" stroke-opacity="0.3" stroke-width="3" filter="url(#fine)"/>`);
sprite("radio.mark", 44, 44, null, `<circle cx="22" cy="22" r="10" fill="url(#ember)" stroke="${c.emberEdge}" stroke-width="2"/><circle cx="19" cy="18.4" r="2.6" fill="#fff" opacity="0.7"/>`);

sprite("switch", 84, 44, null, `
    ${round(3, 4, 78, 37, 18.5, `fill="#A98F66" stroke="${c.brown}" stroke-width="2.2"`)}
    ${round(6, 8, 72, 31, 15, `fill="none" stroke="${c.ink}" stroke-opacity="0.35" stroke-width="4" filter="url(#fine)"`)}`);
sprite("switch.on", 84, 44, null, `
    ${round(3, 4, 78, 37, 18.5, `fill="url(#teal)" stroke="${c.tealEdge}" stroke-width="2.2"`)}
    ${round(6, 8, 72, 31, 15, `fill="none" stroke="#000" stroke-opacity="0.3" stroke-width="4" filter="url(#fine)"`)}`);
sprite("knob", 44, 46, null, `
    <circle cx="22" cy="25" r="17" fill="#000" opacity="0.5" filter="url(#soft)"/>
    <circle cx="22" cy="22" r="17.5" fill="url(#gold)" stroke="${c.goldEdge}" stroke-width="2.2"/>
    <circle cx="22" cy="22" r="11" fill="none" stroke="#FFF3CF" stroke-opacity="0.7" stroke-width="1.6"/>
    <path d="M12 14 A13 13 0 0 1 30 12" fill="none" stroke="#fff" stroke-opacity="0.8" stroke-width="2.6" stroke-linecap="round"/>`);

sprite("field", 96, 56, [18], `
    ${round(3, 3, 90, 50, 11, `fill="#FFFAEC" stroke="${c.bark}" stroke-width="2"`)}
    ${round(5, 6, 86, 46, 9, `fill="none" stroke="${c.brown}" stroke-opacity="0.28" stroke-width="4" filter="url(#fine)"`)}`);

sprite("bar", 64, 28, [13, 13, 13, 13], `
    ${round(1.5, 1.5, 61, 25, 12.5, `fill="#142A2E" stroke="#061518" stroke-width="2"`)}
    ${round(4, 5, 56, 20, 10, `fill="none" stroke="#000" stroke-opacity="0.5" stroke-width="3" filter="url(#fine)"`)}`);
sprite("bar.fill", 48, 20, [9, 9, 9, 9], `
    ${round(1, 1, 46, 18, 9, `fill="url(#grey)"`)}
    <path d="M8 5.4 H40" stroke="#fff" stroke-opacity="0.75" stroke-width="3" stroke-linecap="round"/>`,
    down("grey", [0, "#fff"], [0.5, "#E4E4E4"], [1, "#B5B5B5"]));
sprite("scroll", 14, 24, [5, 5, 7, 7], round(2, 2, 10, 20, 5, `fill="${c.ink}" fill-opacity="0.25"`));
sprite("scroll.thumb", 14, 24, [5, 5, 10, 10], round(2, 2, 10, 20, 5, `fill="url(#gold)" stroke="${c.goldEdge}" stroke-width="1.4"`));

// ---- Marks ----

sprite("badge", 36, 36, [17], `
    <rect x="3" y="5" width="30" height="29" rx="14.5" fill="#000" opacity="0.45" filter="url(#fine)"/>
    <rect x="3" y="3" width="30" height="29" rx="14.5" fill="url(#ember)" stroke="#FFF3DC" stroke-width="2.4"/>`);
const star = (x, y, r) => Array.from({ length: 10 }, (_, i) => {
    const angle = Math.PI * i / 5 - Math.PI / 2, radius = i % 2 ? r * 0.47 : r;
    return `${(x + radius * Math.cos(angle)).toFixed(2)},${(y + radius * Math.sin(angle)).toFixed(2)}`;
}).join(" ");
const starPaints = `${down("rose", [0, "#FFD6EE"], [0.45, "#F26BB5"], [1, "#B52E7C"])}${down("sky", [0, "#E6FDFF"], [0.45, "#6FDDF5"], [1, "#1F88C9"])}`;
for (const [name, size, paint, edge] of [["star", 16, "gold", c.goldEdge], ["star.large", 32, "gold", c.goldEdge], // side by side they make the rows of stars
    ["star.awakened", 16, "rose", "#5C0F3C"], ["star.radiant", 16, "sky", "#0B3A5E"]]) {
    const r = size * 0.47, points = star(size / 2, size * 0.53, r);
    sprite(name, size, size, null, `<polygon points="${points}" fill="url(#${paint})" stroke="${edge}" stroke-width="${size / 13}" stroke-linejoin="round"/>
        <polygon points="${star(size / 2, size * 0.5, r * 0.45)}" fill="#FFF6D8" opacity="0.75"/>`, starPaints);
    if (paint === "gold") sprite(name + ".off", size, size, null, `<polygon points="${points}" fill="#000" fill-opacity="0.35" stroke="#000" stroke-opacity="0.3" stroke-width="${size / 16}" stroke-linejoin="round"/>`);
}
sprite("line", 560, 14, null, `
    <path d="M4 7 H556" stroke="url(#fades)" stroke-width="2"/>
    <path d="M280 1 L286 7 L280 13 L274 7 Z" fill="${c.bark}"/>`,
    `<linearGradient id="fades" gradientUnits="userSpaceOnUse" x1="4" y1="0" x2="556" y2="0"><stop offset="0" stop-color="${c.bark}" stop-opacity="0"/><stop offset="0.35" stop-color="${c.bark}"/><stop offset="0.65" stop-color="${c.bark}"/><stop offset="1" stop-color="${c.bark}" stop-opacity="0"/></linearGradient>`);
// White ones, to be tinted.
sprite("glow", 128, 128, null, `<circle cx="64" cy="64" r="64" fill="url(#ray)"/>`,
    `<radialGradient id="ray"><stop offset="0" stop-color="#fff" stop-opacity="0.95"/><stop offset="0.35" stop-color="#fff" stop-opacity="0.45"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>`);
sprite("shade", 16, 64, null, `<rect width="16" height="64" fill="url(#fade)"/>`, down("fade", [0, "#fff", 0], [1, "#fff", 1]));
sprite("white", 8, 8, [3], `<rect width="8" height="8" fill="#fff"/>`);
sprite("dial", 64, 64, null, `<circle cx="32" cy="32" r="31" fill="#fff"/>`); // round gauges
const burst = Array.from({ length: 28 }, (_, i) => { // behind numbers that hurt
    const angle = 2 * Math.PI * i / 28, far = i % 2 ? 0.7 : i % 4 ? 0.88 : 1;
    return `${(64 + 63 * far * Math.cos(angle)).toFixed(1)},${(44 + 43 * far * Math.sin(angle)).toFixed(1)}`;
}).join(" ");
sprite("burst", 128, 88, null, `<polygon points="${burst}" fill="#fff"/>`);
sprite("pill", 40, 40, [19], `<rect width="40" height="40" rx="12" fill="#fff"/>`);

// ---- Icons ----

// White ones with a soft dark rim, to be tinted: our name, then that of the drawing.
const icons = {
    back: "return-arrow", check: "check-mark", lock: "padlock", open: "padlock-open", info: "info", help: "help",
    settings: "gears", search: "magnifying-glass", list: "hamburger-menu", notes: "checklist", again: "clockwise-rotation", swap: "cycle",
    play: "play-button", pause: "pause-button", fast: "fast-forward-button", camera: "photo-camera", sound: "sound-on", silence: "sound-off",
    mail: "envelope", gift: "present", shop: "shop", bag: "backpack", chest: "locked-chest", prize: "open-treasure-chest", quest: "scroll-unfurled",
    book: "spell-book", map: "treasure-map", friends: "three-friends", chat: "chat-bubble", guild: "knight-banner", arena: "crossed-swords",
    trophy: "trophy-cup", rank: "laurel-crown", crown: "crown", hero: "visored-helm", person: "person", party: "swords-emblem", tower: "white-tower",
    castle: "castle", gate: "magic-portal", raid: "dragon-head", skull: "death-skull", target: "targeting", clock: "stopwatch", wait: "hourglass",
    calendar: "calendar", earring: "drop-earrings", news: "trumpet-flag", warning: "hazard-sign", bin: "trash-can", pen: "quill-ink", world: "world",
    home: "house", exit: "exit-door", upgrade: "upgrade", star: "round-star", heart: "hearts",
    sword: "broadsword", bow: "bow-arrow", staff: "wizard-staff", axe: "battle-axe", shield: "shield", armor: "breastplate", helmet: "crested-helmet",
    boots: "boots", gloves: "gauntlet", ring: "ring", crystal: "cut-diamond", soulcoin: "crown-coin", gem: "emerald", necklace: "gem-necklace", cloak: "cloak", rune: "rune-stone", potion: "standing-potion",
    anvil: "anvil", hammer: "flat-hammer", fire: "small-fire", water: "water-drop", wood: "oak-leaf", light: "sun", dark: "moon", bolt: "lightning-trio",
    awaken: "sunrise", rage: "enrage", fair: "party-flags", sell: "price-tag", grind: "stone-wheel", dress: "travel-dress", mix: "bubbling-bowl",
    healing: "health-increase", speed: "running-shoe", poison: "poison-bottle", ice: "snowflake-1", stun: "knocked-out-stars", soulstone: "crystal-growth", egg: "big-egg", thief: "robber", blow: "punch-blast",
};
// Painted ones: colours from above to below, and the rim.
const painted = {
    "gold": ["two-coins", "#FFF0B8", "#E39A22", "#6B3B08"], "crystal": ["cut-diamond", "#E2FBFF", "#3BA6D8", "#0D3F66"],
    "key": ["key", "#FFE7BE", "#C98238", "#57300D"], "ticket.golden": ["ticket", "#FFF3B8", "#E39A22", "#6B3B08"],
    "honor": ["laurel-crown", "#EAF7C4", "#7FA83A", "#33480F"], "medal": ["medal", "#FFE3D0", "#D0562C", "#5A1A0A"],
    "medal.gold": ["medal", "#FFF6B4", "#F2A81E", "#6B3B08"], "medal.silver": ["medal", "#FFFFFF", "#8FA3B8", "#27333F"],
    "medal.bronze": ["medal", "#FFCB9A", "#9A4E1E", "#3E1A08"], // the first three places
    "ticket.visitor": ["ticket", "#DDF6FF", "#2F86D0", "#0C3260"],
    "ticket": ["ticket", "#F6E1FF", "#9A5FC4", "#3C1C57"], "soulcoin": ["crown-coin", "#F3DCFF", "#8C4FC9", "#341258"],
    "heart": ["hearts", "#FFE0E6", "#EE7C98", "#7A1F3E"], "experience": ["upgrade", "#E3F9D2", "#55A548", "#1B4A17"], "meat": ["meat", "#FFD9C2", "#BE5638", "#521A0C"],
    "element.fire": ["small-fire", "#FFE08A", "#E8502A", "#5F1408"], "element.water": ["water-drop", "#DDF6FF", "#2F86D0", "#0C3260"],
    "element.wood": ["oak-leaf", "#E6F7B2", "#4F9A38", "#1A4210"], "element.light": ["sun", "#FFFBE0", "#F0B830", "#7A4E08"],
    "element.dark": ["moon", "#EBDCFF", "#7A4BB8", "#2A1250"],
};
const drawings = JSON.parse(readFileSync(createRequire(import.meta.url).resolve("@iconify-json/game-icons/icons.json")));
const own = { // plain signs that have to be read at a glance
    close: `<path fill="none" stroke="currentColor" stroke-width="84" stroke-linecap="round" d="M120 120 L392 392 M392 120 L120 392"/>`,
    plus: `<path fill="none" stroke="currentColor" stroke-width="84" stroke-linecap="round" d="M256 92 V420 M92 256 H420"/>`,
    minus: `<path fill="none" stroke="currentColor" stroke-width="84" stroke-linecap="round" d="M92 256 H420"/>`,
    next: `<path fill="none" stroke="currentColor" stroke-width="84" stroke-linecap="round" stroke-linejoin="round" d="M190 100 L346 256 L190 412"/>`,
    eye: `<path fill="none" stroke="currentColor" stroke-width="54" stroke-linejoin="round" d="M32 256 Q256 -56 480 256 Q256 568 32 256 Z"/>
        <circle fill="currentColor" cx="256" cy="256" r="84"/>`,
    tie: `<g fill="none" stroke="currentColor" stroke-width="56" transform="rotate(-45 256 256)"><rect x="6" y="166" width="270" height="180" rx="90"/>
        <rect x="236" y="166" width="270" height="180" rx="90"/></g>`,
    // Without the corner of its wrist, which would point the other way.
    hand: `<clipPath id="wrist"><path d="M256 -40 L-40 256 V560 H560 V-40 Z"/></clipPath><g clip-path="url(#wrist)">${drawings.icons.pointing.body}</g>`,
};
for (const name of Object.keys(own)) icons[name] = name;
function drawing(name) {
    if (own[name]) return own[name];
    const icon = drawings.icons[name] ?? drawings.icons[drawings.aliases?.[name]?.parent];
    if (!icon) throw new Error(`there is no drawing "${name}"`);
    return icon.body;
}
for (const [name, source] of Object.entries(icons)) {
    const shape = drawing(source).replaceAll("currentColor", "#fff");
    const rim = drawing(source).replaceAll("currentColor", "#1A1009");
    sprite(`icon.${name}`, 48, 48, null, `<g transform="translate(3,3) scale(${42 / 512})">
        <g opacity="0.55" stroke="#1A1009" stroke-width="26" stroke-linejoin="round" transform="translate(0,8)">${rim}</g>${shape}</g>`);
}
for (const [name, [source, high, low, edge]] of Object.entries(painted)) {
    const place = `translate(4,4) scale(${40 / 512})`, fill = (color) => drawing(source).replaceAll("currentColor", color);
    sprite(name, 48, 48, null, `
        <g transform="translate(0,2) ${place}" opacity="0.4" stroke="#000" stroke-width="44" stroke-linejoin="round">${fill("#000")}</g>
        <g transform="${place}" stroke="${edge}" stroke-width="44" stroke-linejoin="round">${fill(edge)}</g>
        <g transform="${place}">${fill("url(#paint)")}</g>`,
        `<linearGradient id="paint" gradientUnits="userSpaceOnUse" x1="0" y1="30" x2="0" y2="480"><stop offset="0" stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient>`);
}
// An open hand: on skills that stop an announced blow, and on such a blow.
const octagon = (r) => Array.from({ length: 8 }, (_, i) => `${(24 + r * Math.cos((i + 0.5) * Math.PI / 4)).toFixed(1)},${(24 + r * Math.sin((i + 0.5) * Math.PI / 4)).toFixed(1)}`).join(" ");
sprite("stop", 48, 48, null, `<polygon points="${octagon(23.5)}" fill="#1A1009"/><polygon points="${octagon(21.5)}" fill="#FFF6E4"/>
    <polygon points="${octagon(18.6)}" fill="#1F62D6"/><g transform="translate(9.6,8.6) scale(${29 / 512})">${drawing("halt").replaceAll("currentColor", "#FFFFFF")}</g>`);
// An alarm clock, over whoever is about to wake a sleeper.
sprite("icon.alarm", 48, 48, null, `<g fill="none" stroke="#FFFFFF" stroke-linecap="round" stroke-linejoin="round"><circle cx="24" cy="27" r="13" stroke="#1A1009" stroke-opacity="0.55" stroke-width="7"/>
    <circle cx="24" cy="27" r="12.5" stroke-width="4.4"/><path d="M24 19.5 V27.5 L29 30" stroke-width="3.6"/><path d="M15.5 39 L12.5 42.5 M32.5 39 L35.5 42.5" stroke-width="4.4"/>
    <path d="M7.5 17.5 A8 8 0 0 1 18 8.5 M40.5 17.5 A8 8 0 0 0 30 8.5" stroke-width="5.4"/></g>`);
// Somebody who runs, above the place that the next blow will strike. He has no plate: one would look like a button.
const runner = (color, more) => `<g fill="none" stroke="${color}" stroke-linecap="round" stroke-linejoin="round"><circle cx="20.5" cy="9" r="2.2" stroke-width="${4.4 + more}"/>
    <path d="M18.5 18 L17 27.5" stroke-width="${7 + more}"/><path d="M18.5 18 L10.5 21 L8 27 M19 18 L25 23.5 L30 21.5 M17 27.5 L23 33 L21 41 M17 27.5 L14 35 L7 37" stroke-width="${4 + more}"/>
    <path d="M30 32 H41 M36.5 27 L41.5 32 L36.5 37" stroke-width="${4.4 + more}"/></g>`;
sprite("aside", 48, 48, null, runner("#1A1009", 6) + runner("#FFF6E4", 3) + runner("#1E9A50", 0));
// The coins of a guild, as among the pictures of rewards.
sprite("guildcoin", 48, 48, null, `<circle cx="24" cy="25.5" r="21" fill="#1A1009" fill-opacity="0.5"/><circle cx="24" cy="24" r="20.5" fill="url(#coin)" stroke="#33200F" stroke-width="2"/>
    <circle cx="24" cy="24" r="17.4" fill="none" stroke="#FFF6DC" stroke-opacity="0.55" stroke-width="1.2"/>
    <g transform="translate(10,10) scale(${28 / 512})">${drawing("knight-banner").replaceAll("currentColor", "#FFF6E4")}</g>`, down("coin", [0, "#FFC199"], [0.5, "#DD6A38"], [1, "#8E3415"]));
// One soul stone of each element.
const stones = Object.values(painted).slice(-5);
sprite("soulstones", 48, 48, null, stones.map(([, high, low, edge], i) => {
    const turn = `translate(24,42) rotate(${(i - 2) * 32})`, length = i === 2 ? 39 : i % 2 ? 33 : 27;
    return `<path transform="${turn}" d="M-4.5 ${6 - length} L0 ${-length} L4.5 ${6 - length} L2.5 0 H-2.5 Z" fill="${low}" stroke="${edge}" stroke-width="1.6" stroke-linejoin="round"/>
        <path transform="${turn}" d="M-3.6 ${6.4 - length} L0 ${1.4 - length} V-0.8 H-2 Z" fill="${high}"/>`;
}).join(""));

// Those of one element bear its sign, since the element itself stands on the cards of heroes beside them.
for (const [element, [source, high, low, edge]] of Object.entries(painted).filter(([name]) => name.startsWith("element."))) {
    const prism = (x, length, turn) => `<g transform="translate(${x},44) rotate(${turn})"><path d="M-5.6 ${7 - length} L0 ${-length} L5.6 ${7 - length} L4 0 H-4 Z" fill="${low}" stroke="${edge}" stroke-width="1.8" stroke-linejoin="round"/>
        <path d="M-4.4 ${7.6 - length} L0 ${1.6 - length} V-1 H-3.2 Z" fill="${high}"/></g>`;
    const sign = (color, width) => `<g transform="translate(1,24) scale(${22 / 512})" stroke="${color}" stroke-width="${width}" stroke-linejoin="round">${drawing(source).replaceAll("currentColor", color)}</g>`;
    sprite(element.replace("element", "soulstone"), 48, 48, null, prism(20, 28, -26) + prism(36, 26, 26) + prism(28, 40, 0) + sign("#1A1009", 110) + sign("#FFF6DC", 8));
}

// Seals of the sets of items, with the signs of their grinding stones; "_01" is the shine of a complete set.
const sets = [
    ["broadsword", "#F08A4A", "#A8361A"], ["hearts", "#F59AA8", "#B5365A"], ["health-increase", "#9ED86A", "#357F35"], ["star-swirl", "#C9A2F0", "#6A3AA8"],
    ["shield", "#7FC4F0", "#235F9E"], ["targeting", "#F7CE62", "#B27416"], ["cracked-shield", "#B9C2CC", "#4E5B6B"], ["bolt-spell-cast", "#8E9BF5", "#3A3FA0"],
    ["sun", "#FFE58A", "#D08A1E"], ["running-shoe", "#7FDCCB", "#1F7A74"],
];
sets.forEach(([name, high, low], i) => {
    const sign = (color, dy = 0) => `<g transform="translate(11,${11 + dy}) scale(${26 / 512})" stroke="${color}" stroke-width="14">${drawing(name).replaceAll("currentColor", color)}</g>`;
    sprite(`hero_set_img(${i + 1})`, 48, 48, null, `<circle cx="24" cy="25" r="21" fill="#1A1009" fill-opacity="0.5"/><circle cx="24" cy="24" r="20.5" fill="url(#set)" stroke="#FFF0C8" stroke-width="2.6"/>
        <circle cx="24" cy="24" r="22" fill="none" stroke="#2A1A0C" stroke-width="1.4"/>${sign("#2A1A0C", 1.4)}${sign("#FFFFFF")}`, down("set", [0, high], [1, low]));
    sprite(`hero_set_img(${i + 1})_01`, 72, 72, null, `<circle cx="36" cy="36" r="36" fill="url(#shine)"/><circle cx="36" cy="36" r="21.5" fill="none" stroke="#FFF6C8" stroke-width="3.4"/>`,
        `<radialGradient id="shine"><stop offset="0.3" stop-color="#FFE9A0" stop-opacity="0.25"/><stop offset="0.6" stop-color="#FFD659" stop-opacity="0.95"/><stop offset="1" stop-color="#FFB52E" stop-opacity="0"/></radialGradient>`);
});

// Kinds of runes, with the signs of their stones.
["broadsword", "shield", "hearts", "targeting", "bolt-spell-cast", "running-shoe", "health-increase", "shield-reflect", "fangs", "hourglass"].forEach((name, i) => {
    const sign = (color, dy = 0) => `<g transform="translate(11.5,${11.5 + dy}) scale(${25 / 512})" stroke="${color}" stroke-width="14">${drawing(name).replaceAll("currentColor", color)}</g>`;
    const [high, low] = i < 3 ? ["#E6E2DA", "#8B8377"] : ["#FFC98A", "#C4562A"]; // plain and special ones
    sprite(`hero_rune_img${i + 1}`, 48, 48, null, `<path d="M13 4 L33 3 L45 15 L43 35 L30 46 L12 43 L3 30 L5 13 Z" fill="url(#rune)" stroke="#2A1A0C" stroke-width="2" stroke-linejoin="round"/>
        <path d="M14 7 L32 6 L42 16" fill="none" stroke="#fff" stroke-opacity="0.6" stroke-width="1.6"/>${sign("#FFF6DC", 1.2)}${sign("#33200F")}`, down("rune", [0, high], [1, low]));
});

writeFileSync(atlas + "sprites.txt", `# Icons by Lorc, Delapouite and the other contributors of game-icons.net, CC BY 3.0, recoloured.
# Written by tools/theme/draw.mjs: what nine-patches keep unstretched (left, right, lower, upper).
density ${density}
${lines.join("\n")}
`);

// ---- The background: evening over far hills ----

{
    const width = 1600, height = 900;
    let random = 12345;
    const next = () => (random = (random * 1103515245 + 12345) % 2147483648) / 2147483648;
    const hills = (base, rough, from, to, id) => {
        let points = `M0 ${height} L0 ${base}`;
        const waves = Array.from({ length: 5 }, (_, i) => [rough / (i + 1), (i + 1) * (0.6 + next()), next() * 6.28]);
        for (let x = 0; x <= width; x += 16)
            points += ` L${x} ${(base + waves.reduce((sum, [high, often, shift]) => sum + high * Math.sin(x / width * 6.28 * often + shift), 0)).toFixed(1)}`;
        return [`<path d="${points} L${width} ${height} Z" fill="url(#${id})"/>`, down(id, [0, from], [1, to])];
    };
    const far = hills(560, 46, "#4C8583", "#2E6468", "h1"), middle = hills(650, 52, "#2F666A", "#1C484F", "h2"), near = hills(770, 44, "#1B464D", "#0C262D", "h3");
    const sparks = Array.from({ length: 70 }, () => `<circle cx="${(next() * width).toFixed(0)}" cy="${(next() * height).toFixed(0)}" r="${(0.8 + next() * 2.2).toFixed(1)}" fill="#FFE2A0" opacity="${(0.15 + next() * 0.5).toFixed(2)}"/>`).join("");
    const path = content + "pictures/theme/background.png";
    const defs = `${down("sky", [0, "#123940"], [0.4, "#2F6E70"], [0.62, "#C9A468"], [0.72, "#F0C277"])}
        <radialGradient id="sun" cx="0.5" cy="0.5" r="0.5"><stop offset="0" stop-color="#FFF4CF"/><stop offset="0.12" stop-color="#FFE3A0" stop-opacity="0.85"/><stop offset="1" stop-color="#FFC76A" stop-opacity="0"/></radialGradient>
        <filter id="brush" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency="0.006 0.022" numOctaves="4" seed="4" result="n"/><feDisplacementMap in="SourceGraphic" in2="n" scale="46" xChannelSelector="R" yChannelSelector="G"/></filter>
        ${far[1]}${middle[1]}${near[1]}`;
    const body = `<g filter="url(#brush)"><rect x="-50" y="-50" width="1700" height="1000" fill="url(#sky)"/>
        <circle cx="1090" cy="520" r="430" fill="url(#sun)"/>
        ${far[0]}<rect y="560" width="1600" height="140" fill="#E9C88C" opacity="0.13" filter="url(#softer)"/>${middle[0]}<rect y="680" width="1600" height="120" fill="#BFD0B0" opacity="0.08" filter="url(#softer)"/>${near[0]}</g>${sparks}`;
    // The brush leaves ragged, transparent edges, so the picture is painted with 50 pixels more on each side and cut out.
    const edge = 50, whole = [width + 2 * edge, height + 2 * edge];
    const painted = execFileSync("rsvg-convert", ["-w", whole[0], "-h", whole[1]], {
        maxBuffer: 64 << 20,
        input: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="18 -10 1564 920"><defs>${common}${defs}</defs>${body}</svg>` });
    execFileSync("rsvg-convert", ["-w", width, "-h", height, "-o", path], {
        input: `<svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="${edge} ${edge} ${width} ${height}">
            <image width="${whole[0]}" height="${whole[1]}" xlink:href="data:image/png;base64,${painted.toString("base64")}"/></svg>` });
}
