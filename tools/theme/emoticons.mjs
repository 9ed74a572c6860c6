// Draws the signs that appear beside the heads of people in the story, content/pictures/emoticons.
//
//     cd tools/theme && node emoticons.mjs
//
// It needs rsvg-convert. Another sign also needs a material, and a line in templates/story/ScenarioPlayer.txt.
import "./needs.mjs";
import { execFileSync } from "node:child_process";
import { mkdirSync } from "node:fs";

const folder = new URL("../../content/pictures/emoticons/", import.meta.url).pathname;
mkdirSync(folder, { recursive: true });

// Each shape is drawn three times: a cream rim that lifts it off any ground, a dark outline, and itself.
function picture(name, ...shapes) {
    const layer = (color, wider) => shapes.map(({ path, width = 0, fill }) =>
        `<path d="${path}" fill="${fill ? color ?? fill : "none"}" stroke="${color ?? (width ? shapes[0].tint : "none")}" stroke-width="${width + wider}"/>`).join("");
    const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 128 128"><g stroke-linecap="round" stroke-linejoin="round">
        ${layer("#FFF8E6", 20)}${layer("#3B2A1E", 9)}${layer(null, 0)}</g></svg>`;
    execFileSync("rsvg-convert", ["-w", "192", "-h", "192", "-o", `${folder}${name}.png`], { input: svg });
}
const stroke = (tint, width, path) => ({ tint, width, path });
const filled = (fill, path) => ({ fill, path });
const dot = (x, y, r) => `M${x - r} ${y} a${r} ${r} 0 1 0 ${2 * r} 0 a${r} ${r} 0 1 0 ${-2 * r} 0Z`;

picture("Question", stroke("#F0A83A", 13, "M42 46 Q42 24 64 24 Q87 24 87 45 Q87 58 73 64 Q64 69 64 80"), filled("#F0A83A", dot(64, 102, 8)));
picture("Surprise", filled("#E8553A", "M46 20 H82 L73 78 H55Z"), filled("#E8553A", dot(64, 100, 10)));
picture("Anger", stroke("#D8362A", 11, "M51 22 Q53 50 24 52 M78 22 Q76 50 105 52 M51 106 Q53 79 24 77 M78 106 Q76 79 105 77"));
picture("Sweat", filled("#7CC8EE", "M64 16 Q98 62 94 82 A30 30 0 0 1 34 82 Q30 62 64 16Z"), filled("#E4F6FF", "M48 82 Q50 98 64 100 Q56 92 56 80 Q52 74 48 82Z"));
picture("Heart", filled("#E8506A", "M64 108 Q18 74 18 46 Q18 24 40 24 Q56 24 64 40 Q72 24 88 24 Q110 24 110 46 Q110 74 64 108Z"));
picture("Sleep", stroke("#8FB4F0", 10, "M22 62 H62 L24 108 H64 M78 24 H104 L80 56 H106"));
picture("Idea", filled("#FFF3D9", "M48 66 H80 V110 H48Z"), filled("#F0A83A", "M64 14 Q84 38 78 50 A15 15 0 0 1 50 50 Q44 38 64 14Z"), filled("#FFE9A0", "M64 34 Q72 44 69 50 A6 6 0 0 1 59 50 Q56 44 64 34Z"));
picture("Music", stroke("#6FBF73", 10, "M46 92 V34 L96 24 V82"), filled("#6FBF73", dot(36, 93, 12)), filled("#6FBF73", dot(86, 83, 12)));
picture("Silence", filled("#A9B8C0", dot(26, 70, 11)), filled("#A9B8C0", dot(64, 70, 11)), filled("#A9B8C0", dot(102, 70, 11)));
