// Draws the pictures of what one can own and win: the atlas "RewardIcon_Atlas", the single pictures in
// content/pictures/icons, and those of the costume shop.
//
//     cd tools/theme && npm install && node pictures.mjs [NAME ...]
//
// It needs rsvg-convert and pngquant. Names are those of files; without any, all are drawn. The tables and the game name
// these pictures, and "./play tables" tells which are missing. One drawn by hand takes the place of the file; then take
// its line out here.
import "./needs.mjs";
import { spawn } from "node:child_process";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { availableParallelism } from "node:os";

const content = new URL("../../content/", import.meta.url).pathname;
const icons = "pictures/icons/", atlas = "atlases/RewardIcon_Atlas/";
const drawings = JSON.parse(readFileSync(createRequire(import.meta.url).resolve("@iconify-json/game-icons/icons.json")));
drawings.icons["pot-lid"] = { body: `<g transform="rotate(-24 256 290)" fill="currentColor"><circle cx="256" cy="128" r="40"/><path d="M236 150h40v34h-40z"/>
    <path d="M70 330C78 226 160 178 256 178S434 226 442 330Z"/><rect x="40" y="348" width="432" height="50" rx="25"/></g>
    <path d="M392 108l44-58M446 170l62-24M330 62l16-58" stroke="currentColor" stroke-width="26" stroke-linecap="round" fill="none"/>` };

// ---- Paint: light, middle, shade ----

const paints = {
    gold: ["#FFF0B4", "#F2B43C", "#A8611A"], silver: ["#FBFDFF", "#BCC7D3", "#67758A"], bronze: ["#FFD9B0", "#CB8048", "#74401F"],
    iron: ["#E6E2DA", "#A39B8E", "#5E564C"], wood: ["#DDA96C", "#A06B3A", "#5E3A1C"], paper: ["#FFF8E4", "#F1DDB2", "#C49B63"],
    fire: ["#FFD27A", "#EE5E2E", "#941F10"], water: ["#D4F4FF", "#3F97DC", "#154A86"], forest: ["#E4F7A6", "#62AB40", "#24601F"],
    light: ["#FFFBD6", "#F7CB45", "#B07A14"], dark: ["#E4D0FF", "#8A56C8", "#3F2070"], crystal: ["#EFFEFF", "#52BEE2", "#1B6796"],
    ember: ["#FFC199", "#DD6A38", "#8E3415"], teal: ["#A9DCD4", "#357C7E", "#14444A"], rose: ["#FFE0E6", "#EE7C98", "#A0345A"],
    blow: ["#FFB08A", "#DC4425", "#86180E"], heal: ["#EEFFC4", "#52B848", "#17602C"], help: ["#D2EEFF", "#3A8ADC", "#15458A"],
    white: ["#FFFFFF", "#F4EBDA", "#B9A88C"], night: ["#5E86A0", "#26485C", "#0F2532"], dough: ["#FFF9E6", "#F6DFB4", "#C99B62"],
};
const edge = "#33200F";
const ranks = { NORMAL: "iron", MAGIC: "forest", RARE: "water", HEROIC: "dark", LEGEND: "gold" }; // as on the rims of cards
const elements = { R: "fire", B: "water", G: "forest", Y: "light", D: "dark" };

const across = (id, [high, middle, low], rest = `x1="0.2" y1="0" x2="0.75" y2="1"`) => `<linearGradient id="${id}" ${rest}>
    <stop offset="0" stop-color="${high}"/><stop offset="0.5" stop-color="${middle}"/><stop offset="1" stop-color="${low}"/></linearGradient>`;
const defs = `
    ${Object.entries(paints).map(([name, colors]) => across(name, colors) + // over a drawing of 512 units as a whole
        across(name + "512", colors, `gradientUnits="userSpaceOnUse" x1="130" y1="10" x2="350" y2="500"`)).join("")}
    <filter id="outlined" x="-15%" y="-15%" width="130%" height="130%" color-interpolation-filters="sRGB">
        <feGaussianBlur in="SourceAlpha" stdDeviation="1.5"/>
        <feComponentTransfer result="wide"><feFuncA type="linear" slope="9" intercept="-0.7"/></feComponentTransfer>
        <feFlood flood-color="${edge}"/><feComposite in2="wide" operator="in" result="rim"/>
        <feGaussianBlur in="wide" stdDeviation="2"/><feOffset dy="3"/><feComponentTransfer result="shade"><feFuncA type="linear" slope="0.4"/></feComponentTransfer>
        <feMerge><feMergeNode in="shade"/><feMergeNode in="rim"/><feMergeNode in="SourceGraphic"/></feMerge>
    </filter>
    <filter id="round" x="-5%" y="-5%" width="110%" height="110%" color-interpolation-filters="sRGB">
        <feGaussianBlur in="SourceAlpha" stdDeviation="9" result="hill"/>
        <feSpecularLighting in="hill" surfaceScale="9" specularConstant="0.85" specularExponent="16" lighting-color="#FFF6DC" result="shine">
            <feDistantLight azimuth="235" elevation="48"/></feSpecularLighting>
        <feComposite in="shine" in2="SourceAlpha" operator="in" result="shine"/>
        <feComposite in="SourceGraphic" in2="shine" operator="arithmetic" k2="1" k3="0.75"/>
    </filter>
    <clipPath id="behind"><path d="M0 0H128V42H100V128H34V42H0Z"/></clipPath>
    <clipPath id="bust"><path d="M0 0H128V64H122A58 58 0 0 1 6 64H0Z"/></clipPath>
    <filter id="blurred" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="5"/></filter>
    <radialGradient id="halo"><stop offset="0" stop-color="#FFE9A8"/><stop offset="0.5" stop-color="#FFC65A" stop-opacity="0.6"/><stop offset="1" stop-color="#FFB040" stop-opacity="0"/></radialGradient>`;

// ---- Things to draw, on a sheet of 128 by 128 ----

const at = (x, y, scale, turn, body) => `<g transform="translate(${x},${y}) rotate(${turn}) scale(${scale})">${body}</g>`;
const glow = () => `<circle id="glow" cx="64" cy="64" r="64" fill="url(#halo)"/>`; // lies behind everything

// A drawing of the package, by its middle and size.
function sign(name, paint, x = 64, y = 64, size = 108, turn = 0, bold = 0) {
    const icon = drawings.icons[name] ?? drawings.icons[drawings.aliases?.[name]?.parent];
    if (!icon) throw new Error(`there is no drawing "${name}"`);
    const fill = paint.startsWith("#") ? paint : `url(#${paint}512)`, thicker = bold ? `stroke="${fill}" stroke-width="${bold}" stroke-linejoin="round"` : "";
    return at(x, y, size / 512, turn, `<g transform="translate(-256,-256)" filter="url(#round)" ${thicker}>${icon.body.replaceAll("currentColor", fill)}</g>`);
}
// A round seal with a drawing on it, for the corner.
const seal = (name, paint, x = 98, y = 98, r = 25) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#${paint})" stroke="${edge}" stroke-width="3"/>
    <circle cx="${x}" cy="${y}" r="${r - 4}" fill="none" stroke="#FFF6DC" stroke-opacity="0.55" stroke-width="1.6"/>${sign(name, "white", x, y, r * 1.36)}`;
// The sign of an element at the foot of its stones, since not everybody can tell the five colours apart.
const shapes = { fire: "small-fire", water: "water-drop", forest: "oak-leaf", light: "sun", dark: "moon" };
const marked = (paint, stone) => stone + at(0, 0, 1, 0, sign(shapes[paint], edge, 27, 98, 52, 0, 76)) + sign(shapes[paint], paint, 27, 98, 52);
const face = (hero, x = 64, y = 64, size = 118) => `<image x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}"
    href="data:image/png;base64,${readFileSync(`${content}pictures/faces/${hero}.png`).toString("base64")}"/>`;
const medal = (hero, paint) => `<circle cx="64" cy="64" r="58" fill="url(#${paint})"/><g clip-path="url(#bust)">${face(hero, 64, 66, 112)}</g>`;

// A sheet between two rolls, with a drawing on it.
function scroll(name, paint, roll = "paper") {
    const bar = (y) => `<rect x="13" y="${y}" width="102" height="20" rx="10" fill="url(#${roll})"/>
        <rect x="13" y="${y + 3}" width="102" height="4" rx="2" fill="#fff" opacity="0.5"/>
        <rect x="6" y="${y + 3}" width="13" height="14" rx="4" fill="url(#${paint})"/><rect x="109" y="${y + 3}" width="13" height="14" rx="4" fill="url(#${paint})"/>`;
    return `<path d="M25 22 H103 V108 H25 Z" fill="url(#${roll})"/><path d="M25 28 H103 V42 H25 Z" fill="${edge}" opacity="0.16"/>
        ${sign(name, paint, 64, 67, 62)}${bar(9)}${bar(100)}`;
}
// An invitation, as in the shop, where small ones are prices: the seal tells who comes.
const letter = (name, paint) => `<rect x="6" y="19" width="116" height="92" rx="8" fill="url(#paper)" stroke="${edge}" stroke-width="2"/>
    <path d="M9 23 L64 66 L119 23 M9 107 L46 72 M119 107 L82 72" fill="none" stroke="#8A6A44" stroke-opacity="0.6" stroke-width="3" stroke-linejoin="round"/>
    ${seal(name, paint, 64, 62, 31)}`;
// A coin that lies flat; piles are made of many.
const coin = (x, y, paint = "gold", r = 17) => `<path d="M${x - r} ${y} v${r * 0.34} a${r} ${r * 0.5} 0 0 0 ${2 * r} 0 v${-r * 0.34} Z" fill="${paints[paint][2]}" stroke="${edge}" stroke-width="1.4"/>
    <ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.5}" fill="url(#${paint})" stroke="${edge}" stroke-width="1.4"/>
    <ellipse cx="${x}" cy="${y}" rx="${r * 0.66}" ry="${r * 0.3}" fill="none" stroke="#fff" stroke-opacity="0.65" stroke-width="1.6"/>`;
const stack = (x, y, count, paint) => Array.from({ length: count }, (_, i) => coin(x + (i % 2 ? 1.2 : -1), y - i * 6.4, paint)).join("");
// A cut stone, seen from the side: a crown above, a point below.
function gem(x, y, r, [high, middle, low]) {
    const p = (...points) => points.map(([a, b]) => `${(x + a * r).toFixed(1)},${(y + b * r).toFixed(1)}`).join(" ");
    const cut = (fill, ...points) => `<polygon points="${p(...points)}" fill="${fill}" stroke="${fill}" stroke-width="0.6"/>`;
    return cut(high, [-0.5, -0.75], [0.5, -0.75], [0.3, -0.28], [-0.3, -0.28]) + cut(middle, [-1, -0.2], [-0.5, -0.75], [-0.3, -0.28]) +
        cut("#fff", [-1, -0.2], [-0.3, -0.28], [0, 0.95]) .replace(/fill="#fff"/, `fill="${high}"`) + cut(middle, [-0.3, -0.28], [0.3, -0.28], [0, 0.95]) +
        cut(low, [0.3, -0.28], [1, -0.2], [0, 0.95]) + cut(low, [0.5, -0.75], [1, -0.2], [0.3, -0.28]) +
        `<polygon points="${p([-0.42, -0.68], [0.1, -0.68], [-0.08, -0.4], [-0.28, -0.4])}" fill="#fff" opacity="0.75"/>
        <polygon points="${p([-1, -0.2], [-0.5, -0.75], [0.5, -0.75], [1, -0.2], [0, 0.95])}" fill="none" stroke="${edge}" stroke-width="2" stroke-linejoin="round"/>`;
}
// A stone that awakens heroes, seen from above: six sides around a table. Only crystals have a point below.
function jewel(x, y, r, [high, middle, low]) {
    const corner = (i, far) => [x + far * r * Math.sin(i * Math.PI / 3), y - far * r * Math.cos(i * Math.PI / 3)];
    const shape = (...corners) => corners.map((point) => point.map((value) => value.toFixed(1)).join(",")).join(" ");
    const ring = (far) => shape(...[0, 1, 2, 3, 4, 5].map((i) => corner(i, far)));
    const sides = [middle, low, low, middle, high, high].map((fill, i) =>
        `<polygon points="${shape(corner(i, 0.58), corner(i, 1), corner(i + 1, 1), corner(i + 1, 0.58))}" fill="${fill}" stroke="${fill}" stroke-width="0.6"/>`).join("");
    return `${sides}<polygon points="${ring(0.58)}" fill="${middle}"/><polygon points="${shape(corner(5, 0.5), corner(0, 0.5), corner(4, 0.5))}" fill="#fff" opacity="0.7"/>
        <polygon points="${ring(0.58)}" fill="none" stroke="#fff" stroke-opacity="0.5" stroke-width="1.5"/><polygon points="${ring(1)}" fill="none" stroke="${edge}" stroke-width="2" stroke-linejoin="round"/>`;
}
// A stone as it grew: three prisms.
function shards(paint) {
    const [high, middle, low] = paints[paint];
    const prism = (x, y, width, height, turn) => at(x, y, 1, turn, `
        <path d="M${-width} ${-height * 0.72} L0 ${-height} L0 0 L${-width} -4 Z" fill="${high}"/><path d="M${width} ${-height * 0.72} L0 ${-height} L0 0 L${width} -4 Z" fill="${middle}"/>
        <path d="M${width * 0.45} ${-height * 0.86} L${width} ${-height * 0.72} V-4 L${width * 0.45} -2 Z" fill="${low}"/>
        <path d="M${-width * 0.62} ${-height * 0.7} V${-height * 0.25}" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity="0.8"/>
        <path d="M${-width} ${-height * 0.72} L0 ${-height} L${width} ${-height * 0.72} V-4 L0 0 L${-width} -4 Z" fill="none" stroke="${edge}" stroke-width="2" stroke-linejoin="round"/>`);
    return prism(48, 112, 14, 66, -26) + prism(84, 112, 13, 58, 27) + prism(65, 114, 18, 98, 1);
}
// A parcel with a ribbon around it.
function parcel(paint, ribbon) {
    const [, , low] = paints[paint], fill = `url(#${ribbon})`;
    return `<path d="M18 54 H110 V106 Q110 114 102 114 H26 Q18 114 18 106 Z" fill="url(#${paint})"/><path d="M18 54 H110 V66 H18 Z" fill="${low}" opacity="0.6"/>
        <rect x="55" y="36" width="18" height="78" fill="${fill}"/><rect x="11" y="36" width="106" height="21" rx="5" fill="url(#${paint})"/><rect x="15" y="39" width="98" height="4" rx="2" fill="#fff" opacity="0.5"/>
        <rect x="55" y="36" width="18" height="21" fill="${fill}"/>
        <path d="M64 36 C40 38 28 28 33 17 C39 6 58 16 64 36 C70 16 89 6 95 17 C100 28 88 38 64 36 Z" fill="${fill}" stroke="${edge}" stroke-width="2.4"/>
        <path d="M64 36 C56 30 48 26 41 26 M64 36 C72 30 80 26 87 26" fill="none" stroke="${edge}" stroke-opacity="0.5" stroke-width="2.4"/><circle cx="64" cy="34" r="7" fill="${fill}" stroke="${edge}" stroke-width="2.2"/>`;
}
// A chest; what is in it looks out when it is open.
function chest(paint, metal, inside = "") {
    const planks = `<path d="M16 66 H112 V106 Q112 114 104 114 H24 Q16 114 16 106 Z" fill="url(#${paint})"/><path d="M16 82 H112 M16 98 H112" stroke="${edge}" stroke-opacity="0.35" stroke-width="2"/>`;
    const bands = `<path d="M26 66 h12 v48 h-12 Z M90 66 h12 v48 h-12 Z" fill="url(#${metal})" stroke="${edge}" stroke-width="1.6"/>`;
    const lock = `<rect x="53" y="62" width="22" height="25" rx="5" fill="url(#${metal})" stroke="${edge}" stroke-width="2.2"/><path d="M64 70 v8" stroke="${edge}" stroke-width="5" stroke-linecap="round"/>`;
    if (inside) return `<path d="M18 52 Q18 20 40 17 H88 Q110 20 110 52 L108 66 H20 Z" fill="${paints[paint][2]}" stroke="${edge}" stroke-width="2"/>
        <path d="M18 52 Q18 20 40 17 H88 Q110 20 110 52" fill="none" stroke="url(#${metal})" stroke-width="7"/><circle cx="64" cy="56" r="48" fill="url(#halo)"/>${inside}${planks}${bands}${lock}`;
    return `${planks}<path d="M14 66 Q14 28 40 25 H88 Q114 28 114 66 Z" fill="url(#${paint})" stroke="${edge}" stroke-width="2"/><path d="M26 66 Q27 30 42 26 L52 26 Q39 34 38 66 Z M102 66 Q101 30 86 26 L76 26 Q89 34 90 66 Z" fill="url(#${metal})" stroke="${edge}" stroke-width="1.6"/>
        <path d="M14 66 H114" stroke="${edge}" stroke-width="3"/>${bands}${lock}`;
}
const bag = (paint, name, signPaint) => `<path d="M44 34 C16 54 8 86 22 104 Q30 114 64 114 Q98 114 106 104 C120 86 112 54 84 34 Z" fill="url(#${paint})"/>
    <path d="M40 14 L52 20 L64 12 L76 20 L88 14 L82 34 H46 Z" fill="url(#${paint})" stroke="${edge}" stroke-width="2"/><rect x="40" y="30" width="48" height="9" rx="4.5" fill="url(#gold)" stroke="${edge}" stroke-width="2"/>${sign(name, signPaint, 64, 76, 54)}`;
// A drawing on a painted ground that fills the picture: what heroes can do.
const grounds = { // outline, and the middle and size of the drawing on it
    square: [`<rect x="3" y="3" width="122" height="122" rx="22"/>`, 64, 92],
    circle: [`<circle cx="64" cy="64" r="61.5"/>`, 64, 84],
    shield: [`<path d="M64 2C84 11 104 14 116 12Q124 11 124 20V62C124 94 98 114 64 126C30 114 4 94 4 62V20Q4 11 12 12C24 14 44 11 64 2Z"/>`, 61, 80],
};
function tile(paint, name, signPaint = "white", corner = "", form = "square") {
    const [high, middle, low] = paints[paint], [outline, y, size] = grounds[form];
    const inner = (scale, look) => `<g transform="translate(64,64) scale(${scale}) translate(-64,-64)" fill="none" ${look}>${outline}</g>`;
    return `<g fill="url(#ground)">${outline}</g><ellipse cx="64" cy="50" rx="50" ry="40" fill="${high}" opacity="0.35" filter="url(#blurred)"/>
        ${at(0, 3, 1, 0, `<g opacity="0.35">${sign(name, low, 64, y, size)}</g>`)}${sign(name, signPaint, 64, y, size)}
        ${inner(0.96, `stroke="url(#gold)" stroke-width="5.2"`)}${inner(0.902, `stroke="${edge}" stroke-opacity="0.5" stroke-width="2.2"`)}
        ${corner}<defs><radialGradient id="ground" cy="0.42" r="0.75"><stop offset="0" stop-color="${middle}"/><stop offset="1" stop-color="${low}"/></radialGradient></defs>`;
}
// What a skill is for can be seen before its drawing, also by those who mix up the colours: blows are red squares, healing
// is green and round, and what protects or strengthens its own side is a blue shield.
const purposes = { blow: ["blow", "square"], heal: ["heal", "circle"], help: ["help", "shield"] };
const skill = (purpose, name) => tile(purposes[purpose][0], name, "white", "", purposes[purpose][1]);

// ---- The pictures, by path ----

const pictures = {};
const draw = (folder, named) => Object.entries(named).forEach(([name, body]) => pictures[folder + name] = body);
const pile = (...stacks) => stacks.map(([x, y, count]) => stack(x, y, count)).join("");
const gems = (paint, ...places) => places.map(([x, y, r]) => gem(x, y, r, paints[paint])).join("");
const jewels = (paint, r, y = 64) => marked(paint, jewel(64, y, r, paints[paint]));
const rainbow = () => `<g>${Object.values(elements).map((paint, i) => jewel(64 + 34 * Math.sin(i * 1.2566), 62 - 34 * Math.cos(i * 1.2566), 23, paints[paint])).join("")}${jewel(64, 62, 25, ["#FFFFFF", "#F3E6FF", "#BFD8F2"])}</g>`;
const visitor = { FIRE: "H080100_Princess", WATER: "H080200_Princess_Sky", FOREST: "H080300_ThiefCat", LIGHT: "H080400_ThiefCat_Gold", DARK: "H080500_Princess_Night" };

draw(atlas, {
    GOLD00: at(-36, -78, 1.6, 0, pile([46, 92, 2], [80, 96, 3])), GOLD01: at(-18, -32, 1.3, 0, pile([40, 78, 3], [84, 76, 4], [60, 98, 4])),
    GOLD02: bag("wood", "two-coins", "gold") + pile([24, 108, 1], [102, 108, 2]), GOLD03: pile([30, 66, 5], [98, 70, 6], [64, 62, 8], [44, 92, 4], [84, 96, 5], [20, 104, 2], [62, 110, 2]),
    GOLD04: chest("wood", "gold", pile([42, 58, 3], [84, 58, 3], [63, 62, 4])), GOLD05: glow() + chest("ember", "gold", pile([40, 58, 4], [86, 58, 4], [63, 60, 6])) + pile([18, 112, 2], [108, 112, 3]),
    CRYSTAL00: gems("crystal", [64, 64, 46]), CRYSTAL01: gems("crystal", [42, 52, 30], [86, 54, 28], [62, 84, 34]),
    CRYSTAL02: gems("crystal", [64, 36, 26], [30, 64, 26], [98, 64, 26], [46, 92, 26], [82, 92, 28]),
    CRYSTAL03: bag("teal", "cut-diamond", "crystal") + gems("crystal", [22, 106, 15], [104, 104, 18]),
    CRYSTAL04: chest("wood", "silver", gems("crystal", [40, 46, 20], [88, 46, 20], [64, 44, 24])), CRYSTAL05: glow() + chest("teal", "gold", gems("crystal", [36, 46, 22], [92, 46, 22], [64, 38, 28])) + gems("crystal", [20, 106, 15], [106, 108, 15]),
    CRYSTAL06: gems("crystal", [58, 54, 44]) + seal("calendar", "ember"),
    KEY00: sign("key", "bronze", 64, 64, 112), KEY01: sign("three-keys", "gold", 64, 64, 116), SOULCOIN00: sign("crown-coin", "dark", 64, 64, 112),
    Gem_R03: jewels("fire", 50), Gem_B03: jewels("water", 50), Gem_G03: jewels("forest", 50), Gem_Y03: jewels("light", 50), Gem_D03: jewels("dark", 50),
    stone_rainbow: rainbow(), attendance_item09: sign("hearts", "rose", 64, 64, 112), ARENAMAX: sign("crossed-swords", "silver", 60, 58, 104) + seal("ticket", "ember"),
    ADVENTMAX: sign("treasure-map", "paper", 60, 58, 104) + seal("ticket", "teal"), GOLDENTICKET: glow() + sign("ticket", "gold", 64, 64, 112, -12), EXPX01: sign("hourglass", "gold", 56, 60, 100) + seal("upgrade", "forest"),
    NICKNAMEEDIT: scroll("quill-ink", "teal"), GRINDER00: sign("stone-wheel", "iron", 60, 60, 100) + seal("gems", "ember"),
    NORMALSCROLL00: letter("visored-helm", "ember"), RARESCROLL00: letter("visored-helm", "water"), RARESCROLL01: at(0, -2, 0.8, 0, letter("visored-helm", "water")) + at(26, 27, 0.8, 0, letter("visored-helm", "water")),
    RARESCROLL02: glow() + letter("round-star", "gold"), EVENTSCROLL00: letter("round-star", "dark"), JOBSCROLL00: letter("swords-emblem", "forest"), ITEMSCROLL00: letter("broadsword", "ember"),
    SELECTSCROLL00: letter("pointing", "dark"), SELECTSCROLL01: glow() + letter("pointing", "gold"), SELECTSCROLL02: letter("pointing", "teal"), HEROSCOLL00: letter("knight-banner", "ember"),
    SOULSTONE00: shards("dark"), SOULPACK00: parcel("dark", "gold") + seal("crystal-growth", "night"),
    ITEM00: sign("crossed-swords", "silver", 64, 58, 104) + seal("help", "ember"), ITEM01: sign("broadsword", "silver", 64, 64, 112), ITEM02: sign("breastplate", "iron", 64, 64, 108), ITEM03: sign("robe", "teal", 64, 64, 112), ITEM04: sign("gem-necklace", "gold", 64, 64, 110),
    PACKAGE00: parcel("forest", "gold") + seal("upgrade", "forest"), PACKAGE01: parcel("water", "white"), PACKAGE02: parcel("ember", "gold"), PACKAGE03: parcel("dark", "light"), PACKAGE04: parcel("teal", "gold") + seal("visored-helm", "ember"),
    PACKAGE05: glow() + parcel("gold", "fire"), PACKAGE06: parcel("wood", "ember") + seal("help", "teal"), STARTERPACKAGE: glow() + parcel("rose", "gold") + seal("lantern-flame", "ember"),
    BRONZEBOX: chest("wood", "bronze"), SILVERBOX: chest("teal", "silver"), NARSEER: glow() + at(6, 6, 0.9, 0, medal(visitor.FIRE, "gold")),
    MAXCHIC: face("H802400_Slime_Dough", 64, 62, 150), SKILLCHIC: face("H801500_Slime_Recipe", 64, 62, 150), BLACKSKILLCHIC: face("H801400_Slime_Secret", 64, 62, 150), TRANSCHIC: face("H815500_Slime_Moon", 64, 62, 150), SUNCHIC: face("H816500_Slime_Sun", 64, 62, 150), GOLDCHIC: face("H803300_Slime_Golden", 64, 62, 150), SUPERCHIC: glow() + face("H817400_Slime_Dough", 64, 66, 150) + sign("crown", "gold", 64, 28, 52),
    HERODORNA00: face("H073200_Berserker_Honey") + seal("knight-banner", "ember"),
});
for (const [element, hero] of Object.entries(visitor)) pictures[atlas + "GHOSTNASSER_" + element] = medal(hero, element.toLowerCase());
["fire", "water", "forest", "light", "dark"].forEach((paint, i) => pictures[`${atlas}SOULSTONESCROLL0${i}`] = marked(paint, letter("crystal-growth", paint)));
[["SULA", "H092500_Knight_Sun", "gold"], ["MARI", "H031300_Sorceress", "water"], ["BELKIEL", "H087400_Knight_Raven", "dark"], ["QUEENBAT", "H105200_Cleric_Night", "rose"]]
    .forEach(([name, hero, paint]) => pictures[`${atlas}PACKAGE_${name}`] = `<g clip-path="url(#behind)">${face(hero, 64, 46, 92)}</g>` + at(22, 50, 0.66, 0, parcel(paint, "gold")));

draw(icons + "etc/", {
    gold_icon: at(-38, -66, 1.6, 0, pile([46, 92, 3], [82, 94, 5])), exp_icon: sign("upgrade", "forest"), exp02_icon: sign("upgrade", "water") + seal("person", "teal"), crystal: gems("crystal", [64, 64, 50]),
    soul_coin: sign("crown-coin", "dark", 64, 64, 112), friendship_icon: sign("hearts", "rose", 64, 64, 112), honor_icon: sign("laurel-crown", "forest", 64, 64, 112), key_icon: sign("key", "bronze", 64, 64, 112),
    arena_key: sign("crossed-swords", "silver", 60, 58, 104) + seal("ticket", "ember"), golden_ticket: sign("ticket", "gold", 64, 64, 112, -12), visitor_ticket: sign("ticket", "water", 64, 64, 112, -12), soul_ticket: sign("ticket", "dark", 64, 64, 112, -12), ambush_ticket: sign("ticket", "ember", 64, 64, 112, -12), guild_coin: seal("knight-banner", "ember", 64, 64, 54),
    event_item_00: glow() + sign("cookie", "wood", 64, 64, 104), exp2x: sign("hourglass", "gold", 56, 60, 100) + seal("upgrade", "forest"), system_face: `<circle cx="64" cy="64" r="58" fill="url(#teal)"/>` + sign("lantern-flame", "light", 64, 64, 90),
    normal_scroll: letter("visored-helm", "ember"), rare_scroll_op: letter("visored-helm", "water"), event_scroll_op: letter("round-star", "dark"), unique_scroll_op: glow() + letter("round-star", "gold"), job_scroll: letter("swords-emblem", "forest"),
    select_scroll: letter("pointing", "dark"), select_unique_scroll: glow() + letter("pointing", "gold"), GRINDER_PACKAGE: parcel("wood", "ember") + seal("stone-wheel", "night"),
    soulstone_red: marked("fire", shards("fire")), soulstone_blue: marked("water", shards("water")), soulstone_green: marked("forest", shards("forest")), soulstone_light: marked("light", shards("light")), soulstone_dark: marked("dark", shards("dark")), stone_rainbow: rainbow(),
});
for (const [letter, paint] of Object.entries(elements)) // from a splinter to a stone for a crown
    draw(icons + "etc/", { [`Gem_${letter}01`]: jewels(paint, 29, 66), [`Gem_${letter}02`]: jewels(paint, 41), [`Gem_${letter}03`]: glow() + jewels(paint, 50) });

// What heroes wear: another shape for each star, another colour for each grade.
const worn = {
    Sword: ["plain-dagger", "gladius", "broadsword", "croc-sword", "relic-blade", "zeus-sword"], Plate: ["leather-vest", "leather-armor", "lamellar", "breastplate", "abdominal-armor", "cape-armor"],
    Robe: ["shirt", "poncho", "kimono", "robe", "vampire-cape", "wing-cloak"], Orb: ["earrings", "drop-earrings", "pearl-earring", "heart-earrings", "crystal-earrings", "crystal-earrings"],
    Necklace: ["feather-necklace", "pearl-necklace", "heart-necklace", "gem-necklace", "gem-pendant", "intricate-necklace"], Ring: ["ring", "power-ring", "globe-ring", "diamond-ring", "big-diamond-ring", "fire-ring"],
};
// On cards, the seal of its set would hide the point of such a sword.
const turnOf = (shape) => ["gladius", "broadsword", "relic-blade"].includes(shape) ? 90 : 0;
for (const [piece, shapes] of Object.entries(worn))
    shapes.forEach((shape, star) => Object.values(ranks).forEach((paint, grade) =>
        pictures[`${icons}ItemNew/${piece}0${star + 1}_0${grade + 1}`] = (star === 5 ? glow() : "") + sign(shape, paint, 64, 64, 112, turnOf(shape), ["Orb", "Necklace", "Ring"].includes(piece) ? 13 : 0)));
pictures[icons + "ItemNew/None"] = sign("crossed-swords", "silver", 64, 58, 104) + seal("help", "ember");

// Runes: a stone in the colour of its grade, its kind cut into it.
const runes = ["broadsword", "shield", "hearts", "targeting", "bolt-spell-cast", "running-shoe", "health-increase", "shield-reflect", "fangs", "hourglass"];
const slab = (paint, name) => `<path d="M36 12 L86 8 L114 40 L110 92 L78 120 L34 114 L12 80 L16 36 Z" fill="url(#${paint})"/>
    <path d="M40 20 L83 17 L106 43 L102 88 L75 111 L38 106 L21 78 L24 40 Z" fill="none" stroke="#fff" stroke-opacity="0.35" stroke-width="2.4"/>${at(1.6, 2.4, 1, 0, sign(name, "#FFF3D0", 63, 64, 62))}${sign(name, edge, 63, 64, 62)}`;
runes.forEach((name, i) => Object.entries(ranks).forEach(([rank, paint]) => pictures[`${icons}Rune/Rune${i + 1}_${rank}`] = slab(paint, name)));
draw(icons + "Rune/", { TYPICAL_RUNE: slab("iron", "help"), SPECIAL_RUNE: glow() + slab("ember", "round-star") });

// Grinding stones, by what they bring out.
const wheel = (paint, name) => `<circle cx="60" cy="60" r="50" fill="url(#iron)"/><circle cx="60" cy="60" r="50" fill="none" stroke="url(#${paint})" stroke-width="11"/><circle cx="60" cy="60" r="43" fill="none" stroke="${edge}" stroke-opacity="0.5" stroke-width="2"/>
    <path d="M28 34 A42 42 0 0 1 60 18" fill="none" stroke="#fff" stroke-opacity="0.6" stroke-width="4" stroke-linecap="round"/>${at(1, 2.4, 1, 0, sign(name, edge, 60, 60, 62, 0, 30))}${sign(name, paint, 60, 60, 62)}`;
const bringsOut = ["broadsword", "hearts", "health-increase", "star-swirl", "cracked-shield", "shield", "targeting", "bolt-spell-cast", "sun", "running-shoe"];
bringsOut.forEach((name, i) => Object.entries({ unique: "water", hero: "dark", legend: "gold" }).forEach(([word, paint]) =>
    pictures[`${icons}Grinder/stone_${word}_${String(i + 1).padStart(2, "0")}`] = wheel(paint, name)));
pictures[icons + "Grinder/Stone_random"] = wheel("ember", "help");

// Skills that are cast.
for (const [purpose, shapes] of Object.entries({
    blow: {
        Strike: "sword-wound", Sweep: "crossed-slashes", Volley: "striking-arrows",
        PotLid: "pot-lid", ColdBucket: "full-metal-bucket-handle", RootStomp: "plant-roots", MorningShield: "sunrise", QuietPlease: "silence", Lullaby: "harp", DoubleArrow: "broadhead-arrow", AcornRain: "acorn", CampfireSpark: "campfire", Marshmallow: "marshmallows",
        SoapBubbles: "bubbles", ColdFeet: "ice-cube", Sunbeam: "sunbeams", GoldenVolley: "striking-arrows", InkBlot: "quill-ink", SpilledNight: "moon", AxeHello: "battle-axe", TwoAxes: "crossed-axes", BorrowedDagger: "plain-dagger", NowYouSeeMe: "cloak-dagger",
        TreeTrunk: "log", Timber: "axe-in-stump", SandInEyes: "sands-of-time", DesertWind: "sandstorm", ColdShoulder: "snowflake-1", SnowedIn: "snowing", CandleParade: "candles", HighTide: "big-wave", Hairball: "yarn", CoinShower: "two-coins", BedtimeStory: "open-book", Waltz: "ballerina-shoes",
        // of monsters
        Bounce: "slime", StickyHug: "dripping-goo", OldJam: "honey-jar", ColdPoke: "trident", NumbFingers: "hand", BellyFlop: "splash", StolenSpoon: "spoon", Drumstick: "chicken-leg", PinchOfPepper: "chili-pepper", HotPoke: "flaming-trident", FlyingSparks: "burning-embers", SourPlum: "plum",
        Firecracker: "dynamite", CandleThief: "candle-holder", LightsOut: "old-lantern", CloudOfSoot: "dust-cloud", CellarDamp: "droplets", AStonesThrow: "falling-rocks", RollingStones: "stone-pile", RunUp: "charging-bull", BridgeToll: "stone-bridge", BigYawn: "sleepy", HardStare: "all-seeing-eye",
        MossGrip: "vine-whip", ShieldShove: "shield-opposition", WhereIsMySoup: "ladle", RoyalTantrum: "enrage", TheTollGoesUp: "crown-coin",
    },
    heal: {
        Heal: "healing", HealAll: "health-increase",
        HotSoup: "bubbling-bowl", SoupForAll: "camp-cooking-pot", FreshBread: "bread", WarmCrumbs: "sliced-bread", MintTea: "teapot-leaves", GardenBreath: "spoted-flower", NightLight: "candle-flame", Breathe: "lungs", SecondWind: "windsock", SeaShanty: "musical-notes", LuckyPaw: "paw-print",
        MossGrowsBack: "solid-leaf", WarmGlow: "fire-bowl", StoneNap: "night-sleep",
    },
    help: { // also who draws the foes away from the others
        Blessing: "sun",
        LookAtMe: "shield-bounces", WakeUp: "sun", ShutGate: "medieval-gate", RoyalManners: "queen-crown", NobodyPasses: "crossed-chains", NineLives: "cat", WarmWords: "talk",
        HoneyCoat: "dripping-honey", RoyalWobble: "jelly", PackWhistle: "whistle", DrumRoll: "drum", HotFeet: "fire-dash", BehindMyShield: "attached-shield",
    },
})) for (const [name, shape] of Object.entries(shapes)) draw(icons + "Skill/", { [name]: skill(purpose, shape) });

// Skills that always work; what heroes give to their friends has a heart, what leaders give to all a crown.
for (const [name, shape] of [["AttackPointUp", "broadsword"], ["AttackSpeedUp", "running-shoe"], ["CriticalUp", "targeting"], ["DefPointUp", "shield"], ["HPMaximumUp", "hearts"],
    ["TakeHealUp", "health-increase"], ["ResistUp", "lotus-flower"], ["HitRateUp", "archery-target"], ["MoveSpeedUp", "wingfoot"], ["CriticalDamageUp", "impact-point"]])
    draw(icons + "Skill/", { ["Kinship_" + name]: tile("dark", shape, "white", seal("hearts", "rose", 101, 101, 22)), ["Leader_" + name]: tile("light", shape, "white", seal("crown", "ember", 101, 101, 22)) });
for (const [name, shape] of Object.entries({
    Strongman: "biceps", NotOnPurpose: "match-head", NowIAmCross: "enrage", QueueHere: "halt", WetSocks: "socks", DeepRoots: "tree-roots", TroddenMint: "footprint", FifthArrow: "bullseye", SoftLanding: "feather", BeforeSunset: "sunset",
    StraightThrough: "supersonic-arrow", SandEverywhere: "dust-cloud", NoSoftSpot: "breastplate", Humming: "musical-score", OpenInkwell: "ink-swirl", FrostyLook: "angry-eyes", AlreadyDancing: "music-spell",
})) draw(icons + "Skill/", { [name]: tile("dark", shape) });
draw(icons + "Skill/", { riddle: tile("iron", "help") }); // of a leader without a skill

// Emblems of guilds, on a shield.
const shield = (paint, name) => `<path d="M64 8 C82 18 98 20 114 18 V60 C114 92 92 110 64 121 C36 110 14 92 14 60 V18 C30 20 46 18 64 8 Z" fill="url(#${paint})"/>
    <path d="M64 17 C82 26 94 27 106 26 V60 C106 86 88 102 64 112 C40 102 22 86 22 60 V26 C34 27 46 26 64 17 Z" fill="none" stroke="url(#gold)" stroke-width="4.5"/>${sign(name, "white", 64, 62, 66)}`;
draw(icons + "GuildMark/", {
    Lantern: shield("ember", "lantern-flame"), Ladle: shield("wood", "ladle"), Boot: shield("forest", "leather-boot"), Acorn: shield("bronze", "acorn"), Moon: shield("dark", "moon"),
    Fish: shield("water", "tropical-fish"), Teapot: shield("rose", "teapot"), Goose: shield("teal", "goose"), Star: shield("night", "round-star"), Bridge: shield("iron", "stone-bridge"),
});

// The costume shop.
draw("pictures/costumes/", { Costume_Basic_00: sign("shirt", "paper"), Costume_Winter_00: sign("fur-shirt", "water", 60, 60, 108) + seal("snowflake-1", "teal"), Costume_Picnic_00: sign("travel-dress", "fire", 60, 60, 108) + seal("basket", "forest"),
    Costume_Watch_00: sign("pirate-coat", "bronze", 60, 60, 108) + seal("lantern-flame", "night") });

// The game's icon, for windows and taskbars.
draw("pictures/theme/", { Game: tile("night", "lantern-flame", "gold") });

// ---- Drawing ----

const wanted = process.argv.slice(2);
const work = Object.entries(pictures).filter(([path]) => wanted.length === 0 || wanted.includes(path.split("/").pop()));
async function run(program, words, input = "") {
    const child = spawn(program, words, { stdio: ["pipe", "inherit", "inherit"] });
    child.stdin.end(input);
    if (await new Promise((done) => child.on("close", done))) throw new Error(`${program} ${words.join(" ")} failed`);
}
async function render([path, body]) {
    mkdirSync(content + path.slice(0, path.lastIndexOf("/")), { recursive: true });
    const size = path.startsWith(atlas) ? 144 : 128, file = `${content}${path}.png`;
    const light = /<circle id="glow"[^>]*>/g, behind = body.match(light)?.[0] ?? "";
    await run("rsvg-convert", ["-w", size, "-h", size, "-o", file], `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-2 -2 132 132">
        <defs>${defs}</defs>${behind}<g filter="url(#outlined)">${body.replaceAll(light, "")}</g></svg>`);
    await run("pngquant", ["--force", "--strip", "--speed", "3", "--quality", "70-95", "--output", file, file]);
}
await Promise.all(Array.from({ length: availableParallelism() }, async () => {
    while (work.length) await render(work.pop());
}));
writeFileSync(content + atlas + "sprites.txt", `# Drawn by tools/theme/pictures.mjs, with drawings by Lorc, Delapouite and the other contributors of game-icons.net, CC BY 3.0.\n`);
