// Draws the atlas "BattleHUD": signs of harmful status effects, frames of elements, and the marks of small maps. The names
// and numbers are those that the game asks for.
//
//     cd tools/theme && npm install && node statuses.mjs
//
// It needs rsvg-convert.
import { execFileSync } from "node:child_process";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";

const atlas = new URL("../../content/atlases/BattleHUD/", import.meta.url).pathname;
const drawings = JSON.parse(readFileSync(createRequire(import.meta.url).resolve("@iconify-json/game-icons/icons.json")));

const harmful = {
    3: "cracked-shield", 4: "sword-break", 5: "archery-target", 6: "snail", 7: "flame", 8: "broken-shield", 9: "manacles",
    10: "cancel", 11: "broken-heart", 14: "charm", 15: "terror", 16: "silenced", 17: "blindfold", 18: "bleeding-wound",
    19: "turtle", 20: "knocked-out-stars", 21: "poison-bottle", 22: "tornado", 23: "half-heart", 24: "frozen-block",
    25: "stone-bust", 26: "sleepy", 27: "snake-bite", 28: "dodging", 29: "backward-time", 30: "unlit-bomb", 31: "punch-blast",
    32: "interdiction", 33: "extra-time", 34: "evil-wings",
};

const draw = (name, size, body) =>
    execFileSync("rsvg-convert", ["-w", size * 2, "-h", size * 2, "-o", `${atlas}${name}.png`], {
        input: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}">${body}</svg>` });

mkdirSync(atlas, { recursive: true });
const elements = { 1: "#9A5BD0", 2: "#E8683A", 3: "#3F9AE8", 4: "#6CBA4E", 5: "#F0BE57" };
for (const [number, color] of Object.entries(elements))
    draw(`frame_color(${number})`, 44, `
        <rect x="2.5" y="2.5" width="39" height="39" rx="8" fill="none" stroke="#0E2A31" stroke-width="5"/>
        <rect x="2.5" y="2.5" width="39" height="39" rx="8" fill="none" stroke="${color}" stroke-width="2.6"/>`);
const marks = { "03": ["#C83A24", "skull-crossed-bones"], "04": ["#E0A92E", "perspective-dice-six-faces-random"] };
for (const [number, [color, name]] of Object.entries(marks))
    draw(`MiniMapUI_EnemyPointIcon${number}`, 32, `
        <circle cx="16" cy="16" r="14" fill="${color}" stroke="#FFF3D9" stroke-width="2.4"/>
        <g transform="translate(6,6) scale(${20 / 512})">${drawings.icons[name].body.replaceAll("currentColor", "#FFF3D9")}</g>`);
for (const [number, name] of Object.entries(harmful)) {
    const icon = drawings.icons[name] ?? drawings.icons[drawings.aliases[name].parent];
    execFileSync("rsvg-convert", ["-w", 80, "-h", 80, "-o", `${atlas}Debuff_${number.padStart(3, "0")}.png`], {
        input: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40">
            <defs><linearGradient id="red" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#B8452F"/><stop offset="1" stop-color="#6B1D18"/></linearGradient></defs>
            <rect x="1" y="1" width="38" height="38" rx="9" fill="url(#red)" stroke="#2A0E0A" stroke-width="2"/>
            <rect x="3" y="3" width="34" height="34" rx="7" fill="none" stroke="#FFB08A" stroke-opacity="0.5"/>
            <g transform="translate(6,6) scale(${28 / 512})">${icon.body.replaceAll("currentColor", "#FFF3D9")}</g></svg>` });
}
writeFileSync(atlas + "sprites.txt", `# Drawn by tools/theme/statuses.mjs, with drawings by Lorc, Delapouite and the other contributors of game-icons.net, CC BY 3.0.
density 2
`);
