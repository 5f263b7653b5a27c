/*
 * Runs one activity event at a time, from its start over the clock to its outcome. start sets
 * current_ and eventActive, onFrame lets the game play, counter ticks once a second, and
 * succeedMission, failMission or finish end it. giveBackStreets clears eventActive, but current_
 * stays until the outcome has been read for 2.5 s, and start refuses another event until then. An
 * activity without a game component is settled at once as a deed, with its title, points and
 * quest.
 */
#include "progression/events/ActivityEventManager.h"

#include <algorithm>

#include "core/moments.h"
#include "core/quests.h"
#include "people/characterTable.h"
#include "police/copsManager.h"
#include "progression/events/activityEvent.h"
#include "progression/questManager.h"
#include "run/gameManager.h"
#include "services/soundManager.h"
#include "services/sounds.h"
#include "services/translate.h"
#include "ui/gameGUI.h"
#include "ui/pijlScript.h"
#include "world/Grid.h"
#include "world/cells.h"

namespace game {

namespace {

constexpr Colour titleColour{255, 206, 60};

constexpr float toldAfter = 1;  // s from an outcome to the news of its quest

/// What one only has to do. Each time it brings its points, and once it fulfils a main quest.
struct Deed {
    Activity activity;
    const char* title;  ///< none: it comes without one
    int quest, points;
};
// An activity that is missing here and has no game component either brings nothing, since doDeed
// returns when it finds no entry.
constexpr Deed deeds[] = {{Activity::tank, "thats a tank", mainQuests::thatsATank, gameManager::tankPoints},
                          {Activity::clown, "key to success", mainQuests::keyToSuccess, 0},
                          {Activity::plane, nullptr, mainQuests::pilot, 0},
                          {Activity::duel, nullptr, mainQuests::cowboyStandoff, 0}};

}  // namespace

void ActivityEventManager::onStart() {
    run_ = find<gameManager>("gameManager");
}

bool ActivityEventManager::runs(Activity activity) const {
    // Already false while the outcome is being read, although current_ is still set then.
    return eventActive && current_ && current_->rules.activity == activity;
}

// --- the beginning

bool ActivityEventManager::begin(Activity activity, SceneObject& vehicle) {
    if (activity == Activity::tank && chosenCan(engine(), knacks::fightsTank)) activity = Activity::contract;
    // With a game for the activity the answer is that of start, which may refuse; a mere deed
    // gives true.
    for (activityEvent* game : object().allInChildren<activityEvent>())
        if (game->rules.activity == activity) return start(*game, vehicle);
    doDeed(activity);
    return true;
}

void ActivityEventManager::doDeed(Activity activity) {
    const Deed* deed = std::ranges::find(deeds, activity, &Deed::activity);
    if (deed == std::end(deeds) || !run_) return;
    if (deed->title) showTitle(deed->title);
    if (deed->points > 0) run_->addScore(deed->points, run_->controlled());
    if (auto* quests = find<questManager>("questManager")) quests->completeMainQuest(deed->quest, false, toldAfter);
}

bool ActivityEventManager::start(activityEvent& game, SceneObject& vehicle) {
    if (current_ || !run_ || run_->isGameOver || !game.canBegin()) return false;
    // The duel's resetCops may still be waiting, and would clear disableCops in the middle of this
    // game.
    cancelDelayed();  // of a duel
    const activityEvent::Rules& rules = game.rules;
    current_ = game;
    game.vehicle = vehicle;
    eventActive = true;
    score = 0;
    timeLeft = game.duration();
    // A game that shows no time leaves the field blank for its own text; counter still counts down
    // and ends it.
    showTime(rules.showsTime ? std::to_string(timeLeft) : "");
    activityClock.show(rules.showsTime);
    showScore("0");
    activityRightText.write("");
    if (rules.callsOffPolice) callOffPolice(true);
    if (auto* sounds = rules.song ? find<soundManager>("soundManager") : nullptr) sounds->switchToSong(rules.song);
    showTitle(rules.title);
    delay(&ActivityEventManager::counter, rules.clockStarts);
    delay(&ActivityEventManager::enableActivityGui, rules.clockStarts);
    // Last, so that the game finds score, time and texts already reset and what it writes stays.
    game.begin();
    return true;
}

void ActivityEventManager::showTitle(std::string_view text) {
    if (auto* camera = find<Moments>("MainCamera"))
        camera->rotateCamEffect(titleColour, translatedNow(engine(), text), false, 0);
}

void ActivityEventManager::activateCowboyEvent() {
    constexpr float comesBack = 2;  // s
    showTitle("cowboy standoff");
    // During an event only the title shows, and the police stay as the event has set them.
    if (eventActive) return;
    if (auto* police = find<copsManager>("copsManager")) police->disableActiveCops();
    delay(&ActivityEventManager::resetCops, comesBack);
}

void ActivityEventManager::resetCops() {
    if (auto* police = find<copsManager>("copsManager")) police->disableCops = false;
}

void ActivityEventManager::callOffPolice(bool on) {
    auto* police = find<copsManager>("copsManager");
    copStars.show(!on);
    if (!police) return;
    police->canBlink = !on;
    // Switching back restores only the stars and the blinking. disableCops is cleared by
    // resetCops, which giveBackStreets calls before the outcome is read.
    if (on) police->disableActiveCops();
}

// --- while it runs

void ActivityEventManager::onFrame() {
    if (!current_ || !run_) return;
    if (auto* gui = find<gameGUI>("mainGui")) gui->itemObjectsGUI.show(false);  // every big bonus would show them again
    if (!eventActive) return;
    if (current_->rules.needsVehicle && !current_->vehicle->isActive()) return failMission();
    current_->play();
    // play may have ended the event and taken the arrow away; without this second look it would
    // point at the old goal again.
    if (eventActive) leadTo(current_->goal());
}

void ActivityEventManager::leadTo(SceneObject* goal) {
    if (auto* arrow = find<pijlScript>("targetArrow")) arrow->lookatTarget = goal;
}

void ActivityEventManager::enableActivityGui() {
    activityGuiObj.show(true);
    activityRightText.show(true);
}

void ActivityEventManager::counter() {
    // Set before the outcome is judged, so that cancelDelayed in giveBackStreets takes this tick
    // away too.
    delay(&ActivityEventManager::counter, 1);
    if (current_->rules.showsTime) showTime(std::to_string(timeLeft));
    activityGuiObj.trigger("pop");
    // A duration of 3 shows 3, 2, 1 and 0, and the tick that shows 0 brings the outcome, three
    // seconds after the first.
    if (--timeLeft < 0) current_->isWonByTime() ? succeedMission() : failMission();
}

void ActivityEventManager::addScore(int amount) {
    score += amount;
    showScore(std::to_string(score));
}

void ActivityEventManager::showScore(const std::string& text) {
    activityScore.write(text);
}
void ActivityEventManager::showTime(const std::string& text) {
    activityTimer.write(text);
}
void ActivityEventManager::showProgress(const std::string& text) {
    activityRightText.write(text);
}

// --- the outcome

void ActivityEventManager::succeedMission() {
    if (!eventActive) return;
    // Added before finish, because stopEvent pays the whole score into the run.
    score += current_->rules.prize;
    if (auto* quests = find<questManager>("questManager"))
        quests->completeMainQuest(current_->rules.quest, true, toldAfter);
    finish(current_->rules.won);
}

void ActivityEventManager::failMission(std::string_view outcome) {
    if (!eventActive) return;
    playSound(scene(), "failMission");
    finish(outcome);
}

void ActivityEventManager::finish(std::string_view outcome) {
    if (!eventActive) return;
    // The outcome can come before clockStarts has passed, while the panel is still hidden and the
    // delayed call to show it is about to be cancelled.
    enableActivityGui();
    activityClock.show(false);
    showTime(translatedNow(engine(), outcome));
    showProgress("");
    run(stopEvent());
}

/// The streets are at once what they were; what shows, when the outcome has been read and the points are counted.
Routine ActivityEventManager::stopEvent() {
    giveBackStreets();
    // Paid before the wait, as endWithRun may cut this routine off during it; the exchange leaves
    // 0, so the same points are not paid again.
    if (auto* gui = find<gameGUI>("mainGui")) gui->addExtraScore(std::exchange(score, 0));
    constexpr float reading = 2.5f;  // s
    co_await seconds(reading);
    activityGuiObj.show(false);
    if (auto* gui = find<gameGUI>("mainGui")) gui->showItems();
    callOffPolice(false);
    // No wait lies between showItems and this line, so onFrame gets no chance to hide the items
    // again.
    current_ = nullptr;
}

void ActivityEventManager::giveBackStreets() {
    eventActive = false;
    cancelDelayed();
    // Needs current_, so callers clear that only afterwards.
    current_->end();
    leadTo(nullptr);
    // Called directly, since cancelDelayed has just dropped any reset that was waiting.
    resetCops();
}

/// Nothing of the game may go on behind the title of the run's end.
void ActivityEventManager::endWithRun() {
    if (!current_) return;
    if (runs(Activity::race)) failMission();  // and he is paid for the place that he had
    endRoutines();
    // Games other than the race stop here without an outcome; a race already given back is not
    // given back twice.
    if (eventActive) giveBackStreets();
    activityGuiObj.show(false);
    current_ = nullptr;
}

void ActivityEventManager::onMap(const Grid& map) {
    // Fires become world positions, while the route below stays in cell indices.
    for (Cell cell : map.firePositions) firePositionsList.push_back(middleOf(cell));
    for (Cell cell : map.circuitPoints) targetPoints.push_back(vec2(cell.i, cell.j));
}

}  // namespace game
