// Draws the signs that float over units in a fight: one sheet, content/pictures/signs.png, with 8 signs in a row.
// Templates name them by their numbers here, counted from 0. It also draws the bubble that can surround a unit,
// and the ring of an aura.
//
//     cd tools/theme && npm install && node signs.mjs
//
// It needs rsvg-convert and pngquant.
import "./needs.mjs";
import { execFileSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { createRequire } from "node:module";

const pictures = new URL("../../content/pictures/", import.meta.url).pathname;
const drawings = JSON.parse(readFileSync(createRequire(import.meta.url).resolve("@iconify-json/game-icons/icons.json")));

const stats = ["broadsword", "shield", "crossed-swords", "running-shoe", "hourglass", "targeting", "magic-shield", "eye-target"];
const green = "#8CF06A", red = "#FF6A4A", cream = "#FFF6DC", edge = "#2A1A18";
const signs = [
    ...stats.map((name) => [name, cream, green, "up"]), // 0 to 7: attack, defence, speed, steps, skills, critical hits, resistance, accuracy
    ...stats.map((name) => [name, cream, red, "down"]), // 8 to 15: the same, weaker
    ["hearts", cream, green, "up"], ["hearts", cream, red, "down"], // 16, 17: healing
    ["extra-time", cream, green, "up"], ["extra-time", cream, red, "down"], // 18, 19: longer blessings, longer curses
    ["backward-time", red], ["fast-forward-button", green], // 20, 21: lost and won skill time
    ["broken-shield", red], ["sparkles", green], // 22, 23: a blessing is gone, a curse is gone
    // The others are white, for any colour.
    ["letter"], ["hearts"], ["ghost"], ["blindfold"], ["silenced"], ["broken-heart"], ["interdiction"], ["death-skull"], // 24 to 31
    ["round-star"], ["health-normal"], ["drop"], ["snowflake-1"], ["exclamation"], ["heart-shield"], ["shield"], ["mirror-mirror"], // 32 to 39
    ["unlit-bomb"], ["thorny-vine"], ["solid-leaf"], ["spoted-flower"], ["crystal-growth"], // 40 to 44
];

// The outline is part of the drawing, so that a sign can be read on any ground.
function draw([name, fill = "#FFFFFF", arrow, way]) {
    const outlined = (body, width) => `<g stroke="${edge}" stroke-width="${width}" stroke-linejoin="round" fill="${edge}">${body(edge)}</g>${body(fill)}`;
    const letter = (text) => outlined((paint) => `<text x="32" y="50" font-family="DejaVu Sans" font-weight="bold" font-size="50" text-anchor="middle" fill="${paint}">${text}</text>`, 7);
    if (name === "letter") return letter("Z");
    if (name === "exclamation") return letter("!");
    const icon = drawings.icons[name] ?? drawings.icons[drawings.aliases?.[name]?.parent];
    if (!icon) throw new Error(`there is no drawing "${name}"`);
    const size = way ? 46 : 54, left = way ? 3 : 5, top = way === "down" ? 3 : way ? 14 : 5;
    const sign = `<g transform="translate(${left},${top}) scale(${size / 512})">${outlined((paint) => icon.body.replaceAll("currentColor", paint), 44)}</g>`;
    if (!way) return sign;
    const head = way === "up" ? "M48 4 L60 20 H53 V34 H43 V20 H36 Z" : "M48 60 L60 44 H53 V30 H43 V44 H36 Z";
    return `${sign}<path d="${head}" fill="${arrow}" stroke="${edge}" stroke-width="5" stroke-linejoin="round" paint-order="stroke"/>`;
}

function save(name, width, height, units, body) {
    const file = `${pictures}${name}.png`;
    execFileSync("rsvg-convert", ["-w", width, "-h", height, "-o", file], {
        input: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${units} ${(units * height) / width}">${body}</svg>` });
    execFileSync("pngquant", ["--force", "--strip", "--speed", "3", "--quality", "70-95", "--output", file, file]);
}
const sheet = (list) => list.map((sign, i) => `<g transform="translate(${(i % 8) * 64},${Math.floor(i / 8) * 64})">${draw(sign)}</g>`).join("");
save("signs", 768, Math.ceil(signs.length / 8) * 96, 512, sheet(signs));
// Those of the Old Toll Ruins have a sheet of their own.
save("tollsigns", 192, 96, 128, sheet([["ticket"], ["chili-pepper"]]));
const skin = `<defs><radialGradient id="skin" r="0.5"><stop offset="0.5" stop-color="#fff" stop-opacity="0.05"/><stop offset="0.92" stop-color="#fff" stop-opacity="0.45"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
    <circle cx="32" cy="32" r="31" fill="url(#skin)"/><circle cx="32" cy="32" r="28" fill="none" stroke="#fff" stroke-opacity="0.8"/>`;
save("ring", 256, 256, 64, skin);
save("bubble", 256, 256, 64, skin + `<path d="M13 26 A21 21 0 0 1 27 12" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round"/>`);
