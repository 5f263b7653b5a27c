#pragma once

#include "content/characters/figure.h"

/// All that people wear and carry. From above the hat is the character: it is wider than the head, and its brim hides
/// no eyes. Colours are slots (`hat`, `shirt`, `cloth`, `accent`...), so everyone wears the same piece in his own.
namespace content {

/// Instead of a human's head.
namespace heads {
void knight(Figure&);
void space(Figure&);
void alien(Figure&);
void robot(Figure&);
void snowman(Figure&);
void pumpkin(Figure&);
void yeti(Figure&);
void banana(Figure&);
void shark(Figure&);
void ghost(Figure&);
void skull(Figure&);
void chicken(Figure&);
void cactus(Figure&);
void ape(Figure&);
void cone(Figure&);
}  // namespace heads

namespace hats {
void cap(Figure&);        ///< with a peak
void backwards(Figure&);  ///< the same, turned
void peaked(Figure&);     ///< of a uniform
void pillbox(Figure&);    ///< small and round, of another
void flat(Figure&);
void nurse(Figure&);
void hardHat(Figure&);
void chef(Figure&);
void straw(Figure&);  ///< round, with a wide brim
void sun(Figure&);    ///< as wide as a parasol
void boater(Figure&);
void bowler(Figure&);
void top(Figure&);
void cowboy(Figure&);
void bobble(Figure&);
void night(Figure&);
void rain(Figure&);
void beret(Figure&);
void headband(Figure&);
void hood(Figure&);
void fire(Figure&);
void veil(Figure&);  ///< of a beekeeper
void explorer(Figure&);
void detective(Figure&);
void antenna(Figure&);
void crown(Figure&);
void tiara(Figure&);
void horned(Figure&);
void wizard(Figure&);
void party(Figure&);
void fin(Figure&);  ///< of a wrestler's mask
void crash(Figure&);
void pirate(Figure&);
void rays(Figure&);
void parachute(Figure&);
void bandage(Figure&);
void bomb(Figure&);
void boulder(Figure&);
void bearskin(Figure&);
void general(Figure&);
void gnome(Figure&);
void turban(Figure&);
void fruit(Figure&);
void police(Figure&);
void striped(Figure&);  ///< a helmet that one knows from above by its two bars
void soldier(Figure&);
void crest(Figure&);
}  // namespace hats

namespace hairs {
void underHat(Figure&);  ///< what a hat leaves free
void shaggy(Figure&);    ///< the same, down to the shoulders
void cut(Figure&);
void bob(Figure&);
void longHair(Figure&);
void bun(Figure&);
void ponytail(Figure&);
void afro(Figure&);
void puffs(Figure&);  ///< to both sides
void mohawk(Figure&);
void spikes(Figure&);
void quiff(Figure&);
void ring(Figure&);  ///< round a bald head
}  // namespace hairs

namespace faces {
void plain(Figure&);
void glasses(Figure&);
void sunglasses(Figure&);
void moustache(Figure&);
void beard(Figure&);
void fullBeard(Figure&);
void mask(Figure&);     ///< over the eyes
void covered(Figure&);  ///< only the eyes are free
void goggles(Figure&);
void clown(Figure&);
void eyepatch(Figure&);
void vampire(Figure&);
void stern(Figure&);
}  // namespace faces

namespace tops {
void shortSleeves(Figure&);
void vest(Figure&);    ///< bare arms
void jacket(Figure&);  ///< open over a shirt in `cloth`
void suit(Figure&);    ///< with a tie in `accent`
void apron(Figure&);
void dungarees(Figure&);
void striped(Figure&);
void reflecting(Figure&);
void coat(Figure&);
void winter(Figure&);  ///< a coat with scarf and mittens
void robe(Figure&);
void sash(Figure&);
void armour(Figure&);
void buttons(Figure&);
void uniform(Figure&);  ///< of an officer, with a badge
void straps(Figure&);
void boxer(Figure&);
void bones(Figure&);
}  // namespace tops

namespace legs {
void shorts(Figure&);
void skirt(Figure&);
void dress(Figure&);  ///< down to the feet, in `cloth`
void kilt(Figure&);
void tutu(Figure&);
void boots(Figure&);
void bare(Figure&);
}  // namespace legs

namespace backs {
void satchel(Figure&);
void parcels(Figure&);  ///< a pile that sways above the head
void schoolbag(Figure&);
void rucksack(Figure&);  ///< higher than its owner
void bottle(Figure&);
void tanks(Figure&);
void board(Figure&);
void surfboard(Figure&);
void skis(Figure&);
void wings(Figure&);
void guitar(Figure&);
void cape(Figure&);
void shield(Figure&);
void key(Figure&);
void brushes(Figure&);
void tail(Figure&);
void rocket(Figure&);
void radio(Figure&);
void parrot(Figure&);
void quiver(Figure&);
void bananas(Figure&);
void swimRing(Figure&);  ///< round the hips
}  // namespace backs

namespace hands {
void hammer(Figure&);
void spanner(Figure&);
void mop(Figure&);
void flowers(Figure&);
void mug(Figure&);
void briefcase(Figure&);
void brush(Figure&);
void megaphone(Figure&);
void book(Figure&);
void ball(Figure&);
void bags(Figure&);
void pistol(Figure&);
void rifle(Figure&);
void rayGun(Figure&);
void sword(Figure&);
void staff(Figure&);
void meter(Figure&);  ///< for parking, torn out with its post
void baton(Figure&);
void lens(Figure&);
void cutters(Figure&);
void broom(Figure&);
void coins(Figure&);
}  // namespace hands

}  // namespace content
