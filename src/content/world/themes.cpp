/*
 * Makes the materials that give the islands their colours. A plain palette gets its slots
 * overwritten from one column of the colour table, plus a glowing neon, and is wrapped in a
 * material; the park changes one more slot, while water starts from the plain palette. Each public
 * function goes through shared(), which asks the stage for a material by name and number and
 * passes along the recipe for it. The theme is used as an array index unchecked, so it has to lie
 * between 0 and themeCount - 1.
 */
#include "content/world/themes.h"

#include <array>
#include <string>

#include "content/models/palette.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/stage.h"

namespace content {

using platform::Material;
using platform::Stage;

namespace {

// One row per slot, one column per theme in the order of the Theme enum. A row with too few
// colours still compiles, and the rest become 0, which is black; so a new theme needs a value in
// every row. The order of the rows does not matter unless a slot is named twice, when the later
// row wins.
struct ThemeColours {
    Slot slot;
    std::array<uint32_t, themeCount> colour;
};

/// Slots that are not named here keep their plain colour.
// clang-format off
constexpr ThemeColours themeColours[] = {
    //              meadow    desert    winter    jungle    canyon    heather
    {grass,        {0x90B955, 0xDFC07C, 0xE6EEF3, 0x5FA24C, 0xC98D55, 0xA398C4}},
    {grassDark,    {0x7DA94A, 0xD2AF69, 0xD3E0EA, 0x4C8E42, 0xB87A46, 0x8E82B4}},
    {meadow,       {0xA6C862, 0xE8CE90, 0xF4F8FA, 0x77B556, 0xD69F66, 0xB7AAD2}},
    {earth,        {0xB08A5C, 0xC49A62, 0x9AA3AC, 0x8A6B49, 0x9E5B3C, 0x7F6E8A}},
    {field,        {0xD8BC5E, 0xC9A25C, 0xC9D6E0, 0x8FAE4C, 0xB5683F, 0xC9A7D6}},
    {crop,         {0xE0C25A, 0xB9BE72, 0xBFCFDB, 0x9CC24E, 0xD8A24A, 0xD58FC4}},
    {cropDark,     {0xC9A848, 0xA0A65F, 0xA9BCCB, 0x7FA83F, 0xC08A3B, 0xBD78AE}},
    {tilled,       {0x9C7850, 0xAF8450, 0x8B97A2, 0x6E5539, 0x84482E, 0x6B5B78}},
    {mud,          {0x7D6A55, 0xA8875E, 0x8995A0, 0x5F5340, 0x7C4A34, 0x625672}},
    {puddle,       {0x6E9AA3, 0x7FA9A2, 0xA9C8DA, 0x5B8C85, 0x8B8C8C, 0x7C86B4}},
    {leaf,         {0x5C9648, 0x8FA35A, 0x4E7F76, 0x2F7F43, 0xD9772F, 0xD985B0}},
    {leafDark,     {0x467D3E, 0x748A4A, 0x3E6A66, 0x236A3A, 0xB8552A, 0xB9669A}},
    {leafLight,    {0x83B24E, 0xABB96A, 0xF2F7FA, 0x58A545, 0xEFA23C, 0xF0AECB}},
    {trunk,        {0x7D5A41, 0x94704E, 0x665A55, 0x6B4C36, 0x6B4333, 0x5E4B5C}},
    {flower,       {0xE87B6A, 0xE2603F, 0x9FC4E4, 0xF2556B, 0xF4D35E, 0xF6F0FA}},
    {flowerSecond, {0xF5DA6C, 0xF3E3A4, 0xFFFFFF, 0xF7B63E, 0xE05038, 0xF3C3E0}},
    {hedge,        {0x4F8443, 0x7E9150, 0x56807C, 0x2B7442, 0x7C8F4A, 0x8A5C96}},
    {sand,         {0xE8D19A, 0xEBCB8B, 0xE9E4D6, 0xEFD9A2, 0xE0A878, 0xE3CFD6}},
    {sandDark,     {0xD9BD84, 0xDAB472, 0xD6D0BF, 0xDDC588, 0xCB9263, 0xD0BAC3}},
    {rock,         {0xA39E96, 0xC79F70, 0xA9B3BD, 0x8B9488, 0xB9694A, 0x9590A8}},
    {rockDark,     {0x7E7A75, 0xA97F55, 0x7F8B97, 0x69736B, 0x934C37, 0x716C88}},
    {road,         {0x5E6168, 0x75706B, 0x6B7480, 0x55585A, 0x6B5E5C, 0x5C5A70}},
    {roadDark,     {0x50535A, 0x67625D, 0x5D6672, 0x484B4D, 0x5B4F4D, 0x4E4C61}},
    {parking,      {0x6B6E75, 0x837D76, 0x7B8591, 0x626669, 0x7B6B67, 0x6A6880}},
    {kerb,         {0xCFCABD, 0xE3D2AE, 0xDDE4EA, 0xB9BEAF, 0xD9B697, 0xD3CCDF}},
    {pavement,     {0xB5AFA4, 0xD0B78F, 0xB9C4CE, 0x9BA295, 0xC39B7E, 0xAFA7C0}},
    {pavementLight,{0xC4BEB3, 0xDCC59D, 0xCBD4DC, 0xABB2A4, 0xD1AC8F, 0xBFB8CE}},
    {path,         {0xD9BE90, 0xE9D3A2, 0xC3CCD4, 0xC6A877, 0xE0B48A, 0xD8C6CF}},
    {fence,        {0xE9E2D2, 0xB98F62, 0x7C5A47, 0xB08A57, 0x7A4A38, 0xF1ECF5}},
    {wall,         {0xEFDDB9, 0xF0D9AE, 0xC9563F, 0xF6EBD2, 0xD98B5F, 0xEDE6F2}},
    {wallDark,     {0xD3BA90, 0xD9BC89, 0xA64434, 0xDCCBA6, 0xB56D47, 0xCFC3DB}},
    {wallSecond,   {0xD98E66, 0xE2B27C, 0x5B7F9C, 0x4FA89A, 0xA9533A, 0x9C8CC8}},
    {brick,        {0xB9664C, 0xC98C58, 0x8C4A3E, 0xC77F4A, 0x8E4632, 0x8A6BA0}},
    {roof,         {0xB5533F, 0xE6C48E, 0xF3F7FA, 0xA67C45, 0x5D4A4A, 0x6B5AA0}},
    {roofDark,     {0x8C4338, 0xCBA56C, 0xD5E1EA, 0x856035, 0x493A3B, 0x554686}},
    {flatRoof,     {0x8F8C88, 0xD1B283, 0xE9F0F4, 0x7F8A7C, 0x80635A, 0x7E7996}},
    {door,         {0x5B7F6B, 0x3F8C97, 0x2F4F6B, 0xE0703C, 0x3F6E74, 0xE59AB9}},
    {awning,       {0xD9483B, 0x2F9AA0, 0x3D6EA5, 0xF08A2C, 0x3D8C84, 0xE0669C}},
};
// clang-format on

constexpr std::array<uint32_t, themeCount> neonColours = {0xFF5FA8, 0x3FE0D0, 0xFF5A4A, 0x9BFF5A, 0xFFA83F, 0xB98CFF};
// Used by waterMaterial() only. The table above has no row for the water slot, so in the other
// materials it keeps its plain colour.
constexpr std::array<uint32_t, themeCount> waterColours = {0x4A9DC0, 0x3FB3B0, 0x6FA3C4, 0x2F9488, 0x5E94A8, 0x6474C0};

// The palette is filled anew at each call, which lets parkMaterial() go on editing the result
// without touching the colours of the theme itself.
std::shared_ptr<platform::Texture> paletteOf(int theme) {
    auto palette = makePalette();
    // The slot is the column of the palette and everything lies in row 0. For theme 2, for
    // example, grass becomes 0xE6EEF3.
    for (const ThemeColours& row : themeColours) palette->edit().at(row.slot, 0) = rgb(row.colour[theme]);
    // Neon is kept out of the table since it needs more than a flat colour: it is wrapped so that
    // it shines in the dark.
    palette->edit().at(neon, 0) = platform::glowing(rgb(neonColours[theme]), 1, platform::Shines::inTheDark);
    return palette;
}

// The key is the name followed by the number, such as "park3". Two recipes under one name would
// claim the same key, so every kind of material needs a name of its own.
std::shared_ptr<Material> shared(Stage& stage, const char* name, int theme,
                                 const std::function<std::shared_ptr<Material>()>& make) {
    return stage.material(std::string(name) + std::to_string(theme), make);
}

}  // namespace

std::shared_ptr<Material> themeMaterial(Stage& stage, int theme) {
    // The theme is captured by value, so the recipe does not depend on the caller's variable.
    return shared(stage, "theme", theme, [=] { return platform::makeMaterial(paletteOf(theme)); });
}

std::shared_ptr<Material> parkMaterial(Stage& stage, int theme) {
    return shared(stage, "park", theme, [=] {
        // Only the grass slot differs from the theme's own palette; whatever else stands in a park
        // matches its surroundings.
        constexpr std::array<uint32_t, themeCount> lawn = {0x86BC58, 0xC9C277, 0xDCE9EE, 0x69AF55, 0xBFA05A, 0xA3A9BC};
        auto palette = paletteOf(theme);
        palette->edit().at(grass, 0) = rgb(lawn[theme]);
        return platform::makeMaterial(palette);
    });
}

std::shared_ptr<Material> borderMaterial(Stage& stage, int theme) {
    // The same colours as themeMaterial(), but the separate name makes it a material of its own.
    return shared(stage, "border", theme, [=] { return platform::makeMaterial(paletteOf(theme)); });
}

std::shared_ptr<Material> waterMaterial(Stage& stage, int theme) {
    return shared(stage, "water", theme, [=] {
        // The slot needs its namespace here: the plain name would mean the variable that is just
        // being declared.
        auto water = platform::makeMaterial(makePalette({{content::water, rgb(waterColours[theme])}}));
        // The palette gives only the colour; this is what marks the material as water.
        water->surface = platform::Surface::water;
        return water;
    });
}

std::shared_ptr<Material> plainMaterial(Stage& stage) {
    // There is no theme to tell apart, so the number is a constant 0 and the key "plain0".
    return shared(stage, "plain", 0, [] { return platform::makeMaterial(makePalette()); });
}

}  // namespace content
