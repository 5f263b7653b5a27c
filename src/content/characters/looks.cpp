/*
 * Puts together the looks of the people in the game: outfit, colours, voice. `forces` is a fixed
 * table of named groups, most of them passed through `worn` to get three different people in the
 * same clothes. `pedestrian` composes somebody from an island's hats and colours and a region's
 * clothes, partly by counting and partly by chance, with a seed made from its arguments, so that
 * the same arguments give the same person. `zombie` and `cowboy` are written out in full.
 */
#include "content/characters/looks.h"

#include <iterator>

#include "content/characters/wardrobe.h"
#include "content/world/themes.h"
#include "platform/random.h"
#include "traffic/peasantManager.h"

namespace content {

namespace {

// What differs between people in the same uniform.
struct Face {
    uint32_t skin, hair;
    Voice voice;
    Piece haircut;
};

/// The same clothes on three people.
std::vector<Look> worn(const Outfit& outfit, const Colours& colours) {
    // Both haircuts stay below a hat, as everybody dressed by this function wears one.
    constexpr Face faces[] = {{pale, 0x8A5F42, man, hairs::underHat},
                              {umber, 0x2B2420, woman, hairs::shaggy},
                              {deep, 0x241D1A, man, hairs::underHat}};
    std::vector<Look> looks;
    for (const Face& face : faces) {
        Look look{outfit, colours, face.voice, 0.3f};
        // Skin and hair are replaced whatever the caller gave, so the uniforms below leave them
        // out.
        look.colours.skin = face.skin;
        look.colours.hair = face.hair;
        if (!outfit.head) look.outfit.hair = face.haircut;
        looks.push_back(look);
    }
    return looks;
}

}  // namespace

const std::vector<Force>& forces() {
    // Built on the first call and kept, so the reference stays good until the program ends. The
    // alien does not go through `worn`, which would give it human skin.
    static const std::vector<Force> all = {
        {"police",
         worn({.hat = hats::police, .top = tops::uniform, .held = hands::pistol},
              {.shirt = 0x7FB2E8, .trousers = 0x1F3A78, .hat = 0xF4F6F8, .cloth = 0x1F3A78, .accent = 0xE8C04A})},
        {"swat",
         worn({.build = broad, .hat = hats::striped, .face = faces::covered, .top = tops::straps, .held = hands::rifle},
              {.shirt = 0x343A49, .trousers = 0x2A2F3C, .hat = 0x343A49, .cloth = 0x566074, .accent = 0xF4F6F8})},
        {"tli",
         worn({.hat = hats::beret, .face = faces::sunglasses, .top = tops::suit, .held = hands::pistol},
              {.shirt = 0x30333C, .trousers = 0x30333C, .hat = 0xE8283C, .cloth = 0xF4F6F8, .accent = 0xDA2438})},
        {"army",
         worn({.build = broad,
               .hat = hats::soldier,
               .top = tops::straps,
               .legs = legs::boots,
               .back = backs::radio,
               .held = hands::rifle},
              {.shirt = 0x7A8548, .trousers = 0x5F6A38, .hat = 0x66733A, .cloth = 0x4A5230, .accent = 0xA8995E})},
        {"alien",
         {{{.build = slim, .head = heads::alien, .top = tops::jacket, .legs = legs::boots, .held = hands::rayGun},
           {0x8CF03C, 0x8CF03C, 0x7A46C8, 0x4E2A8C, 0x8CF03C, 0xCFC4EE, 0x4EE07A},
           man,
           0.3f}}},
        {"rocketMan",
         worn({.hat = hats::crest,
               .face = faces::goggles,
               .top = tops::straps,
               .legs = legs::boots,
               .back = backs::rocket,
               .held = hands::rifle},
              {.shirt = 0xF5801E, .trousers = 0x4A4E5A, .hat = 0xF5801E, .cloth = 0xE8E4DA, .accent = 0x8FD0F0})},
    };
    return all;
}

// --- pedestrians

namespace {

/// What people wear on an island, where the sun, the snow or the wind decides.
struct Island {
    // `drawn` picks from these with equal chances; an entry listed twice, like the turban, leaves
    // no other choice.
    Piece hats[2];
    uint32_t hatColours[3], shirts[6];
};
// The index is the theme, so the rows must stay in the order of the theme numbers.
constexpr Island islands[themeCount] = {{{hats::straw, hats::cap},
                                         {0xF3CC62, 0xE8584A, 0xF4F1E8},
                                         {0xE8584A, 0x4F9AD0, 0xF5C443, 0x5BAA5A, 0xF4F1E8, 0xC8608C}},
                                        {{hats::turban, hats::turban},
                                         {0x1F9CA8, 0xF4EBD8, 0xC8502E},
                                         {0xF4EBD8, 0xD9A23C, 0x2F8FA0, 0xB8452E, 0xE8D2A8, 0x7A5AA0}},
                                        {{hats::bobble, hats::rain},
                                         {0xE0382F, 0x2F7CC8, 0xF5C443},
                                         {0x2F6FC0, 0xD03A34, 0x3E8C58, 0x8A4FA8, 0xF08A24, 0x2A9CA0}},
                                        {{hats::fruit, hats::headband},
                                         {0xC8863A, 0x5B8C3A, 0xD9483B},
                                         {0xF08A24, 0xE8407C, 0x1FA596, 0xF5CF3A, 0x8A46C0, 0xF4F1E8}},
                                        {{hats::cowboy, hats::flat},
                                         {0xC8A05A, 0x8A5A34, 0xF0DFB8},
                                         {0xA84424, 0x3A6FA0, 0xD9A23C, 0x6B7F3A, 0xE8D8B4, 0x7A3A2A}},
                                        {{hats::beret, hats::bowler},
                                         {0x7A46A8, 0x2E6B5A, 0xB03A5A},
                                         {0x8A5CB8, 0xF4F1E8, 0x3E7C6A, 0xC85A86, 0x4A5C8C, 0xD9C24A}}};

/// What they do for a living shows from the neck down.
struct Clothes {
    // The same index in all four arrays dresses one person: in the first region 0 is the suit with
    // a briefcase, 1 the suit with skirt and satchel. Insert or move an entry in one array and the
    // others must follow.
    Piece tops[5], legs[5], backs[5], held[5];
};
// One row for a region. A null pointer under `legs` means plain trousers.
constexpr Clothes clothesOf[game::peasantManager::zones] = {
    {{tops::suit, tops::suit, tops::jacket, tops::shortSleeves, tops::buttons},
     {nullptr, legs::skirt, nullptr, legs::skirt, nullptr},
     {nullptr, backs::satchel, nullptr, nullptr, backs::satchel},
     {hands::briefcase, nullptr, hands::mug, hands::bags, nullptr}},
    {{tops::shortSleeves, tops::striped, tops::jacket, tops::shortSleeves, tops::vest},
     {nullptr, legs::shorts, nullptr, legs::skirt, legs::shorts},
     {nullptr, backs::schoolbag, nullptr, nullptr, backs::board},
     {nullptr, nullptr, hands::book, hands::bags, nullptr}},
    {{tops::dungarees, tops::apron, tops::vest, tops::dungarees, tops::coat},
     {nullptr, legs::skirt, legs::boots, legs::boots, nullptr},
     {nullptr, nullptr, backs::rucksack, nullptr, nullptr},
     {hands::broom, hands::flowers, nullptr, nullptr, hands::staff}}};

/// Nobody goes out in short sleeves where it snows.
void dressWarmly(Outfit& outfit, int number) {
    constexpr Piece backs[] = {nullptr, backs::skis, nullptr, nullptr};
    outfit.top = tops::winter;
    outfit.legs = legs::boots;
    // Whoever carries something on the back keeps it. Of the others those with number % 4 == 1 get
    // skis, such as number 5.
    if (!outfit.back) outfit.back = backs[number % std::size(backs)];
}

template <class T, size_t count>
const T& drawn(const T (&from)[count], platform::Random& random) {
    // Relies on the upper bound being left out, since the last index is `count` - 1. A call moves
    // the generator on, so adding or reordering calls changes everybody drawn after it.
    return from[random.range(0, static_cast<int>(count))];
}

}  // namespace

// `theme` and `region` index the tables above and must lie within them; `number` must not be
// negative, as its remainders are used as indices too.
Look pedestrian(int theme, int region, int number) {
    // Entries that occur more than once are more frequent: three of eight people have the default
    // build, and one, number 4 for instance, is a child.
    constexpr Build builds[] = {{}, slim, stout, {}, child, broad, slim, {}};
    constexpr uint32_t skins[] = {pale, tanned, umber, deep, pale, tanned};
    constexpr uint32_t hairColours[] = {0x2B2420, 0x5A3B2B, 0x8A5F42, 0xC8762E, 0xE8C062, 0xB9B6AE};
    constexpr uint32_t trouserColours[] = {0x3A4560, 0x5A4A3C, 0x4A5268, 0x7A6A50, 0x2F3444};
    constexpr Piece menHair[] = {hairs::cut, hairs::quiff, hairs::ring, hairs::cut, hairs::afro};
    constexpr Piece womenHair[] = {hairs::bob, hairs::longHair, hairs::ponytail, hairs::bun, hairs::afro};
    constexpr Piece menFaces[] = {nullptr, faces::moustache, faces::beard, faces::glasses, nullptr};
    constexpr Piece womenFaces[] = {nullptr, nullptr, faces::glasses, faces::sunglasses};

    // Gives different seeds as long as `region` is below 3 and `number` below `pedestrians`: theme
    // 1, region 2 starts at 5 * `pedestrians`. The 1 keeps the very first seed from being 0.
    platform::Random random(static_cast<uint64_t>((theme * 3 + region) * pedestrians + number + 1) * 977);
    const Island& island = islands[theme];
    const Clothes& clothes = clothesOf[region];
    // Job, voice and build go by number and not by chance, so neighbours differ; the combination
    // repeats after 40 people, the least common multiple of 5, 2 and 8.
    const int job = number % 5;
    Look look;
    look.voice = number % 2 ? woman : man;
    Outfit& outfit = look.outfit;
    outfit.build = builds[number % std::size(builds)];
    const bool hasHat = random.fraction() < 0.55f;
    if (hasHat) outfit.hat = drawn(island.hats, random);
    // With a hat only hair that stays below it will do. Either way one thing has been drawn, a hat
    // or a haircut, so the choices after this do not shift.
    outfit.hair = hasHat ? (look.voice == woman ? hairs::shaggy : hairs::underHat)
                         : (look.voice == woman ? drawn(womenHair, random) : drawn(menHair, random));
    outfit.face = look.voice == woman ? drawn(womenFaces, random) : drawn(menFaces, random);
    outfit.top = clothes.tops[job];
    // A man whose job has a skirt gets trousers: number 6 has job 1, but an even number.
    outfit.legs = look.voice == man && clothes.legs[job] == legs::skirt ? nullptr : clothes.legs[job];
    outfit.back = clothes.backs[job];
    outfit.held = clothes.held[job];
    // Drawn one after the other from the same list, so the two can be equal.
    const uint32_t shirtColour = drawn(island.shirts, random), second = drawn(island.shirts, random);
    // Braces evaluate from left to right, which fixes the order of the draws. A skirt takes the
    // second colour and skips the draw for trousers.
    look.colours = {.skin = drawn(skins, random),
                    .hair = drawn(hairColours, random),
                    .shirt = shirtColour,
                    .trousers = outfit.legs == legs::skirt ? second : drawn(trouserColours, random),
                    .hat = drawn(island.hatColours, random),
                    .accent = second};
    // Comes after the colours because they depend on whether the job has a skirt, and this puts
    // boots in its place.
    if (theme == winterTheme) dressWarmly(outfit, number);
    return look;
}

Look zombie() {
    // The colours go by position: skin, hair, shirt, trousers, hat, cloth, accent.
    return {{.hair = hairs::ring, .face = faces::stern, .top = tops::suit},
            {0x9CF060, 0x4A5A40, 0xA8AEB6, 0x62686E, 0x9CF060, 0xC8CDB8, 0x7A3A34},
            man,
            0,
            0.8f};
}

Look cowboy() {
    // Voice and the values after it are left at the defaults of `Look`.
    return {{.hat = hats::cowboy,
             .hair = hairs::underHat,
             .face = faces::fullBeard,
             .top = tops::jacket,
             .legs = legs::boots,
             .held = hands::pistol},
            {tanned, 0x1F1B1A, 0x23242C, 0x23242C, 0x1E1F26, 0x8A1F1C, 0xD8D2C4}};
}

}  // namespace content
