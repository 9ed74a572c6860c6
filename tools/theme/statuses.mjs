// Draws the atlas "BattleHUD": signs of status effects, frames of elements, and the marks of small maps. The names
// and numbers are those that the game asks for. Signs are 26 units wide in battles, so simple shapes work best.
//
//     cd tools/theme && npm install && node statuses.mjs
//
// It needs rsvg-convert.
import "./needs.mjs";
import { execFileSync } from "node:child_process";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";

const atlas = new URL("../../content/atlases/BattleHUD/", import.meta.url).pathname;
const drawings = JSON.parse(readFileSync(createRequire(import.meta.url).resolve("@iconify-json/game-icons/icons.json")));

// Six arms with two twigs each: the collection has none that can be told at this size.
const arm = `<path d="M256 256V44M256 110l-58 -50M256 110l58 -50"/>`;
drawings.icons.snowflake = { body: `<g fill="none" stroke="currentColor" stroke-width="40" stroke-linecap="round">` +
    [0, 60, 120, 180, 240, 300].map(turn => `<g transform="rotate(${turn} 256 256)">${arm}</g>`).join("") + `</g>` };

const harmful = {
    3: "cracked-shield", 4: "sword-break", 5: "archery-target", 6: "snail", 7: "flame", 8: "broken-shield", 9: "manacles",
    10: "cancel", 11: "broken-heart", 14: "charm", 15: "terror", 16: "silenced", 17: "blindfold", 18: "bleeding-wound",
    19: "turtle", 20: "star-swirl", 21: "poison-bottle", 22: "tornado", 23: "half-heart", 24: "snowflake",
    25: "stone-bust", 26: "sleepy", 27: "snake-bite", 28: "dodging", 29: "backward-time", 30: "unlit-bomb", 31: "punch-blast",
    32: "interdiction", 33: "extra-time", 34: "evil-wings",
    35: "death-skull", 40: "ghost",
    50: "ticket", 51: "chili-pepper", 52: "shouting", 53: "robber-hand",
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

// Red: harmful, green: makes stronger, blue: protects.
const grounds = { red: ["#B8452F", "#6B1D18", "#2A0E0A", "#FFB08A"], green: ["#4E9A44", "#1E5230", "#0C2414", "#C8F0A0"],
    blue: ["#3F86C8", "#1B4478", "#0A1C34", "#B0DCFF"], gold: ["#D89A26", "#8A5410", "#2E1A06", "#FFE3A0"] };
const helpful = {
    1: "heart-plus", 2: "health-increase", 3: "broadsword", 5: "bullseye", 9: "wingfoot", 10: "clockwise-rotation", 15: "crossed-swords",
    20: "explosion-rays",
};
const protecting = {
    6: "chest-armor", 7: "heart-drop", 8: "cross-shield", 11: "round-star", 12: "crowned-heart", 13: "spiked-shell", 16: "bell-shield",
    18: "locked-heart", 19: "shield", 33: "cycle", 34: "divert",
};

function sign(file, name, ground, strength = 0) {
    const [high, low, edge, rim] = grounds[ground];
    const icon = drawings.icons[name] ?? drawings.icons[drawings.aliases[name].parent];
    const dots = [...Array(strength).keys()].map(i => `<circle cx="${32 - 9 * i}" cy="32" r="4.2" fill="#FFE070" stroke="${edge}" stroke-width="1.6"/>`);
    draw(file, 40, `
        <defs><linearGradient id="ground" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${high}"/><stop offset="1" stop-color="${low}"/></linearGradient></defs>
        <rect x="1" y="1" width="38" height="38" rx="9" fill="url(#ground)" stroke="${edge}" stroke-width="2"/>
        <rect x="3" y="3" width="34" height="34" rx="7" fill="none" stroke="${rim}" stroke-opacity="0.5"/>
        <g transform="translate(5,5) scale(${30 / 512})">${icon.body.replaceAll("currentColor", "#FFF3D9")}</g>${dots.join("")}`);
}

for (const [kind, names, ground] of [["Debuff", harmful, "red"], ["Buff", helpful, "green"], ["Buff", protecting, "blue"]])
    for (const [number, name] of Object.entries(names)) sign(`${kind}_${number.padStart(3, "0")}`, name, ground);
// What a dragged hero is about to do.
for (const [name, icon, ground] of [["BattleUI_Attack03", "crossed-swords", "gold"], ["BattleUI_Heal03", "heart-plus", "green"]]) sign(name, icon, ground);
for (const strength of [1, 2]) sign(`Debuff_007_${strength}`, harmful[7], "red", strength);
writeFileSync(atlas + "sprites.txt", `# Drawn by tools/theme/statuses.mjs, with drawings by Lorc, Delapouite and the other contributors of game-icons.net, CC BY 3.0.
density 2
`);
