/*
 * Keeps each setting in three places that have to agree: a field, a key in the store and the mark
 * on its button. loadSettings fills fields and marks from the store, and toggle changes all three
 * together; the public toggles add what the setting acts on, such as volume, music or camera. The
 * credits, the withdrawal of consent and the web links stand apart from this.
 */
#include "services/cameraProjectionChange.h"
#include "services/sharedSettings.h"
#include "services/soundManager.h"
#include "ui/gameGUI.h"

/// The settings, the credits and the pages on the web.
namespace game {

void gameGUI::loadSettings() {
    const auto& store = engine().store;
    // The tuples hold references, so the loop below writes straight into the fields.
    const std::tuple<bool&, std::string_view, const LayoutField&> settings[] = {
        {mute_, "mute", muteBtn},
        {noMusic_, "noMusic", noMusicBtn},
        {battery_, "battery", batteryBtn},
        {topDown_, "topDown", topDownBtn},
        {angleView_, "angleView", angleBtn},
        {classicMode, "classicMode", classicBtn}};
    for (const auto& [setting, key, button] : settings) {
        // Only a stored 1 means on; any other number is off.
        setting = store.getInt(key) == 1;
        showToggle(button, setting);
    }
    newClassic.show(store.getInt("toggledClassic") == 0);
    if (noMusic_ && soundManager) soundManager->disableMusicVoid();
}

void gameGUI::showToggle(const LayoutField& button, bool on) {
    // For these two the mark means that something is heard. With mute on, on and saysOpposite are
    // both true, so the mark is hidden; with mute off it shows.
    const bool saysOpposite = &button == &muteBtn || &button == &noMusicBtn;  // "sound" and "music"
    if (SceneObject* object = button)
        if (SceneObject* mark = object->findNamed("mark")) mark->setActive(on != saysOpposite);
}

// Field, store and mark change in one go; setting a field directly would leave the other two
// behind.
void gameGUI::toggle(bool& setting, std::string_view key, const LayoutField& button) {
    setting = !setting;
    engine().store.set(key, setting ? 1 : 0);
    showToggle(button, setting);
}

void gameGUI::toggleMute() {
    toggle(mute_, "mute", muteBtn);
    mute_ ? engine().audio.volume.set("mute", 0) : engine().audio.volume.clear("mute");
}

void gameGUI::toggleNoMusic() {
    toggle(noMusic_, "noMusic", noMusicBtn);
    if (!soundManager) return;
    if (noMusic_)
        soundManager->disableMusicVoid();
    else
        soundManager->enableMusicVoid();
}

// One of the two views may be fixed, never both; another window may have fixed the other one.
void gameGUI::toggleTopDown() {
    toggle(topDown_, "topDown", topDownBtn);
    angleView_ = engine().store.getInt("angleView") == 1;
    // Both can be on only if the other was on before, so that one is switched off. With angleView
    // stored as 1, turning topDown on leaves topDown at 1 and angleView at 0.
    if (topDown_ && angleView_) toggle(angleView_, "angleView", angleBtn);
    applyView();
}

void gameGUI::toggleAngleView() {
    toggle(angleView_, "angleView", angleBtn);
    topDown_ = engine().store.getInt("topDown") == 1;
    if (topDown_ && angleView_) toggle(topDown_, "topDown", topDownBtn);
    applyView();
}

void gameGUI::applyView() {
    if (auto* view = find<cameraProjectionChange>("MainCamera")) {
        view->alwaysTD = topDown_;
        view->alwaysAV = angleView_;
    }
}

void gameGUI::toggleBattery() {
    toggle(battery_, "battery", batteryBtn);
    // The store already holds the new value when getPrefs runs.
    if (auto* shared = find<sharedSettings>("gameSettings")) shared->getPrefs();
}

void gameGUI::toggleClassic() {
    toggle(classicMode, "classicMode", classicBtn);
    // From the first use on, loadSettings keeps the newClassic hint hidden.
    engine().store.set("toggledClassic", 1);
    newClassic.show(false);
}

// Empties the whole store, not just the settings. The fields here keep their values until
// loadSettings runs again.
void gameGUI::deletePrefs() {
    engine().store.clear();
}

void gameGUI::showCredits() {
    // The text starts from the top at each opening; only its height is reset.
    if (SceneObject* content = creditsContent) {
        const vec3 place = content->localPosition();
        content->setLocalPosition(vec3(place.x, 0, place.z));
    }
    openScreen(Phase::credits);
}

void gameGUI::showLanguage() {
    openScreen(Phase::language);
}

void gameGUI::scrollCredits() {
    SceneObject* content = creditsContent;
    if (!content) return;
    constexpr float speed = 25, end = 590;  // units/s, units
    vec3 place = content->localPosition();
    place.y += speed * engine().clock.frameTime();
    // From 0 to 590 at 25 units/s takes 23.6 s, then the text starts over.
    if (place.y > end) place.y = 0;
    content->setLocalPosition(place);
}

void gameGUI::withdrawConsent() {
    if (SceneObject* reminder = scene().findTagged("inputReminder")) reminder->destroy();
    // Lives until the function returns, so it spans the three writes and the load.
    platform::Store::Group together(engine().store);
    engine().store.set("hasChosenAge", 0);
    engine().store.set("canCollectPi", 0);
    engine().store.set("dontCollectPI", 1);
    scene().load("SceneBeforeBoot");
}

namespace {

// The member pointer picks which link of sharedSettings to read, when the button is pressed. No
// settings object or an empty link opens nothing.
void openLink(Component& from, std::string sharedSettings::*link) {
    const auto* shared = from.find<sharedSettings>("gameSettings");
    if (shared && !(shared->*link).empty()) from.engine().device.openPage(shared->*link);
}

}  // namespace

void gameGUI::openSocial1() {
    openLink(*this, &sharedSettings::socialLink1);
}
void gameGUI::openSocial2() {
    openLink(*this, &sharedSettings::socialLink2);
}
void gameGUI::openSocial3() {
    openLink(*this, &sharedSettings::socialLink3);
}
void gameGUI::openSocial4() {
    openLink(*this, &sharedSettings::socialLink4);
}
void gameGUI::openPrivacy() {
    openLink(*this, &sharedSettings::privacyLink);
}
void gameGUI::openTerms() {
    openLink(*this, &sharedSettings::termsLink);
}
void gameGUI::openPromoAd() {
    openLink(*this, &sharedSettings::adStoreLink);
}

}  // namespace game
