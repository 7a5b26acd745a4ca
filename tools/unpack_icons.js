// Turns the icons.json of an icon package in the current folder into one SVG file for each icon.
const fs = require("fs");

const set = JSON.parse(fs.readFileSync("icons.json"));
for (const [name, icon] of Object.entries(set.icons)) {
    const { left = 0, top = 0, width = set.width, height = set.height } = icon;
    const size = `width="${width}" height="${height}" viewBox="${left} ${top} ${width} ${height}"`;
    fs.writeFileSync(`${name}.svg`, `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${icon.body}</svg>\n`);
}
fs.unlinkSync("icons.json");
