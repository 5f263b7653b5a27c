/*
 * Supplies the words for player names as four lists: titles and the like, colours and looks in
 * lower case, capitalised nouns, and ready-made names, some of which are whole phrases. Nothing is
 * chosen or joined here; nameWords() only hands the lists over.
 */
#include "content/playerNames.h"

namespace content {

// Returns by value and builds the lists anew on every call, so a caller that needs them often does
// better to keep the result.
game::NameWords nameWords() {
    // The lists have no labels and go to NameWords by position, so a new word must join the right
    // list and the order of the lists must stay. The spelling is part of the data: the second list
    // is lower case throughout, while the last mixes capitals, spaces and a hyphen.
    return {
        {"Mr", "Mrs", "Dr", "Sir", "Lady", "Captain", "Big", "Little", "Old", "Mad", "Fast", "Lucky", "Uncle", "Aunt",
         "Night", "Turbo"},
        {"red",    "blue",   "green", "golden",  "silver", "black",  "white",  "pink",    "purple",
         "orange", "copper", "amber", "scarlet", "teal",   "violet", "ivory",  "crimson", "azure",
         "rusty",  "minty",  "lime",  "navy",    "ruby",   "grey",   "striped"},
        {"Otter",   "Comet",    "Dribble", "Badger",   "Pickle",  "Waffle",   "Rocket",  "Biscuit", "Hammer",
         "Noodle",  "Falcon",   "Pepper",  "Thunder",  "Muffin",  "Piston",   "Lemon",   "Gecko",   "Marble",
         "Turnip",  "Wombat",   "Cactus",  "Pancake",  "Gravel",  "Magnet",   "Walrus",  "Bumper",  "Cricket",
         "Sprout",  "Puddle",   "Tornado", "Kettle",   "Goblin",  "Panther",  "Bramble", "Socket",  "Ferret",
         "Mango",   "Throttle", "Penguin", "Button",   "Lobster", "Anvil",    "Maple",   "Jackal",  "Dumpling",
         "Axle",    "Heron",    "Cobalt",  "Tadpole",  "Whisker", "Radish",   "Beacon",  "Mustard", "Buffalo",
         "Clutch",  "Parsnip",  "Cyclone", "Donut",    "Raccoon", "Flint",    "Toaster", "Moose",   "Nugget",
         "Ginger",  "Pebble",   "Scooter", "Vulture",  "Crumpet", "Diesel",   "Salmon",  "Trolley", "Acorn",
         "Bandit",  "Custard",  "Gasket",  "Hornet",   "Icicle",  "Jigsaw",   "Kumquat", "Lantern", "Meteor",
         "Nutmeg",  "Ostrich",  "Paprika", "Quokka",   "Ratchet", "Saffron",  "Tractor", "Urchin",  "Velvet",
         "Wrench",  "Yeti",     "Zigzag",  "Barnacle", "Chutney", "Doodle",   "Fender",  "Gumboot", "Hazelnut",
         "Jumper",  "Kipper",   "Lugnut",  "Mongoose", "Oyster",  "Plankton", "Ruffle",  "Snorkel", "Teapot",
         "Wheelie", "Yodel"},
        {"Skidmark Sue", "NoBrakes",        "who stole my car", "left turn only", "Beeps",         "Crumplezone",
         "roundabout",   "U-turn Ursula",   "paws on wheels",   "SundayDriver",   "the other one", "Zoomer",
         "Honk",         "parked sideways", "wrong lane",       "Vroomhilde",     "just visiting", "grandma drives",
         "Sir Skids",    "tailgate",        "Bumpy Ride",       "lost the map",   "Gearbox Gary",  "no licence"},
    };
}

}  // namespace content
