/*
 * Plays sound effects by name. Constant tables turn a name into a clip with its loudness, while
 * the police voices are picked in code by the wanted level. Effects without a place share
 * fxSource; those with a place end in playAtPoint, which gives each sound a temporary object that
 * is removed after the length of the clip. A name that is not known is logged and stays silent.
 */
#include "services/soundManager.h"

#include <algorithm>
#include <span>

#include "core/run.h"

namespace game {

namespace {

// One effect without a place. `clip` is the name under which the audio engine lists the recordings
// and may differ from `name`: "hearth1" and "hearth2" are variants 0 and 1 of "hearth".
struct Single {
    std::string_view name;
    std::string_view clip;
    float volume = 1;
    // When false, the effect plays at pitch 1 and the caller's basePitch is ignored.
    bool pitchStrays = true;
    size_t variant = 0;
};

constexpr Single singles[] = {
    {"btnPop", "btnPop"},
    {"hoothoot", "hoothootSound", 0.4f},
    {"zuchtF", "zuchtF", 0.35f, false},
    {"zuchtM", "zuchtM", 0.35f, false},
    {"hearth1", "hearth", 1, true, 0},
    {"hearth2", "hearth", 1, true, 1},
    {"bleep", "bleep"},
    {"balloonPop", "balloonPop"},
    {"balloon", "balloon"},
    {"sprayVeh", "sprayVeh", 0.6f, false},
    {"copBoostSound", "copBoostSound", 0.8f},
    {"cheerSound", "cheerSound"},
    {"uitbouw", "uitbouw"},
    {"uitbouwPerson", "uitbouwPerson"},
    {"lockSound", "lockSound", 0.35f, false},
    {"titleLetter", "titleLetter", 0.35f},
    {"playerJoin", "playerJoin", 0.6f, false},
    {"slide", "slide"},
    {"upgradeChar", "upgradeChar", 1, false},
    {"upgradeVeh", "upgradeVeh", 0.4f, false},
    {"rankUpgrade", "rankUpgrade"},
    {"rankUpSound", "rankUpSound", 0.6f, false},
    {"getUpgrade", "getUpgrade"},
    {"spaceWarp", "spaceWarp", 0.4f},
    {"rocketLaunch", "rocketLaunch", 0.4f},
    {"raceCount", "raceCount"},
    {"secondSound", "secondSound", 0.6f, false},
    {"gameOver", "gameOverClip"},
    {"thunder", "thunder"},
    {"podiumUp", "podiumUp", 0.6f},
    {"podiumFanfare", "podiumFanfare", 0.7f, false},
    {"wantedSound", "wantedSound", 0.7f, false},
    {"wantedPickupSound", "wantedPickupSound", 0.8f, false},
    {"policeSiren", "policeSirenSound", 0.5f, false},
    {"openDoor", "openDoor"},
    {"closeDoor", "closeDoor"},
    {"duplicateExp", "zombieExp"},
    {"tik", "tik"},
    {"thud", "thud"},
    {"munt", "muntSound", 0.4f},
    {"crackWood", "crackWood"},
    {"failMission", "failMission", 0.4f},
    {"westernShort", "westernShort", 0.8f, false},
    {"westernShot", "westernShot", 1, false},
    {"attention", "attentionSound", 0.4f},
    {"notification", "notification", 0.35f},
};

/// A sound at a place. `variants` of the clip's list are drawn from; 0 draws from all.
struct Placed {
    std::string_view name;
    std::string_view clip;
    float volume;
    float spatialBlend;
    // Index of the first variant that may be drawn. "explode" draws from 0 to 2 of "explosions",
    // while "tankerExplode" has number 3 to itself.
    size_t first = 0;
    int variants = 1;
};

// Searched apart from the table above, so one name can have a row in both with different values:
// "rocketLaunch" plays at 0.4 without a place and at 1 with one.
constexpr Placed placed[] = {
    {"sheep", "sheep", 0.3f, 0.8f},
    {"goat", "goat", 0.8f, 0.8f},
    {"horse", "horse", 0.8f, 0.8f},
    {"deer", "deer", 0.8f, 0.8f},
    {"camel", "camel", 0.8f, 0.8f},
    {"cow", "cow", 0.8f, 0.8f},
    {"vehWater", "vehEnterWat", 0.6f, 0.8f},
    {"waterSplash", "waterSplash", 1, 1},
    {"waterShoot", "waterShoot", 1, 1},
    {"oilDrip", "oilDrip", 0.6f, 1},
    {"bubbels", "bubbels", 0.6f, 1},
    {"diveWater", "diveWater", 0.6f, 0.6f},
    {"zombieDmg", "zombieDmg", 0.5f, 0.5f},
    {"zombieHit", "zombieHit", 0.3f, 1},
    {"zombieExp", "zombieExp", 1, 0.6f},
    {"tankerExplode", "explosions", 1, 0.9f, 3},
    {"explode", "explosions", 0.6f, 0.9f, 0, 3},
    {"explodeRock", "rockExplosion", 1, 0.9f},
    {"explodeAlien", "explodeAlien", 0.4f, 0.9f},
    {"jetPackExplosion", "jetPackExplosion", 0.6f, 0.8f},
    {"clownWoosh", "clownWoosh", 1, 1},
    {"clownBoom", "clownBoom", 1, 1},
    {"taxiWoman", "taxiWoman", 0.6f, 0.8f},
    {"taxiMan", "taxiMan", 0.6f, 0.8f},
    {"angryWoman", "angryWoman", 0.2f, 0.8f, 0, 0},
    {"angryMan", "angryMan", 0.2f, 0.8f, 0, 0},
    {"carHorn", "carHorn", 0.5f, 0.8f, 0, 0},
    {"fluit", "fluit", 0.2f, 1, 0, 0},
    {"hitChar", "hitChar", 0.3f, 0.6f},
    {"alienBullet", "alienBullet", 1, 0.9f},
    {"alienLaser", "alienLaser", 1, 0.9f},
    {"rocketLaunch", "rocketLaunch", 1, 0.9f},
    {"tankShoot", "tankShoot", 1, 0.4f},
    {"bullet", "bullet", 0.7f, 0.95f},
    {"bulletImpact", "bulletImpact", 0.4f, 0.95f},
    {"crackWood", "crackWood", 1, 0.9f},
    {"booster", "boosterSound", 0.6f, 0.8f},
    // Known names without a sound.
    {"zombie", "", 0, 0},
    {"roep", "", 0, 0},
    {"boer", "", 0, 0},
    {"toeter", "", 0, 0},
    {"plons", "", 0, 0},
};

struct Impact {
    std::string_view name;
    std::string_view clip;
    // Upper limit for the volume that the caller passes: 0.8 becomes 0.3 for "boomHit" but stays
    // 0.8 for "bikeHit".
    float loudest;
    size_t variant = 0;
};

constexpr Impact impacts[] = {
    {"hit0", "carHit", 0.3f, 0},  {"hit1", "carHit", 0.3f, 1},  {"carHit", "carHit", 0.3f, 2},
    {"boomHit", "boomHit", 0.3f}, {"newpHit", "newpHit", 0.3f}, {"bikeHit", "bikeHit", 1},
    {"trashHit", "trashHit", 1},  {"lpHit", "lpHit", 1},
};

// Returns the first row with this name, or nullptr. The pointer leads into a constant table and so
// stays valid. Callers name Row themselves, since it can't be deduced from a plain array.
template <class Row>
const Row* rowOf(std::span<const Row> table, std::string_view name) {
    const auto row = std::find_if(table.begin(), table.end(), [&](const Row& r) { return r.name == name; });
    return row == table.end() ? nullptr : &*row;
}

}  // namespace

void soundManager::onCreate() {
    // A scene that is loaded again brings its own copy; the first one lives on.
    const std::vector<SceneObject*> managers = scene().allTagged("soundManager");
    // The first object listed under the tag counts as the one that stays. A copy returns here,
    // before it could be kept across scenes as well.
    if (!managers.empty() && managers.front() != &object()) {
        object().destroy();
        return;
    }
    object().keepAcrossScenes();
    // Muted rather than stopped, so that songs go on changing and can be heard again at once.
    if (disableMusic && musicSource) musicSource->mute = true;
}

soundManager::Clip soundManager::clipOf(std::string_view field, size_t variant) const {
    return field.empty() ? nullptr : engine().audio.clip(field, variant);
}

// Draws from index `from` up to, but not including, the count less `dropLast`. With four clips,
// from = 1 gives 1 to 3 and dropLast = 1 gives 0 to 2. An empty range gives nullptr, which
// playAtPoint takes as silence.
soundManager::Clip soundManager::randomClipOf(std::string_view field, int from, int dropLast) {
    const std::vector<Clip> clips = engine().audio.clips(field);
    const int end = static_cast<int>(clips.size()) - dropLast;
    return from < end ? clips[static_cast<size_t>(engine().random.range(from, end))] : nullptr;
}

void soundManager::playSingle(std::string_view clipName, float basePitch) {
    const Single* row = rowOf<Single>(singles, clipName);
    if (!row) {
        engine().log.warning("not defined " + std::string(clipName));
        return;
    }
    const Clip clip = clipOf(row->clip, row->variant);
    if (!clip || !fxSource) return;
    // The source is shared and still has the values of the effect before, so volume and pitch are
    // set for each play.
    fxSource->volume = row->volume;
    fxSource->pitch = row->pitchStrays ? basePitch + engine().random.range(-0.2f, 0.2f) : 1.0f;
    fxSource->play(clip);
}

void soundManager::playClipAtLocation(const vec3& location, std::string_view clipName) {
    const Placed* row = rowOf<Placed>(placed, clipName);
    if (!row) {
        engine().log.warning("not defined " + std::string(clipName));
        return;
    }
    const std::vector<Clip> clips = engine().audio.clips(row->clip);
    // The end of the draw is exclusive: "explode" has 0 + 3 = 3 and draws 0 to 2, "tankerExplode"
    // has 3 + 1 = 4 and gets 3. With variants at 0 the end is the number of clips.
    const int last = row->variants == 0 ? static_cast<int>(clips.size()) : static_cast<int>(row->first) + row->variants;
    const auto index = static_cast<size_t>(engine().random.range(static_cast<int>(row->first), last));
    // The clip list may be shorter than the row expects; the sound is then left out.
    if (index >= clips.size()) return;
    // The second "angryMan" clip is played at full volume instead of the 0.2 of its row.
    const bool shouted = clipName == "angryMan" && index == 1;
    playAtPoint(clips[index], location, shouted ? 1.0f : row->volume, row->spatialBlend, 1, 0.15f);
}

void soundManager::playImpactAtLocation(const vec3& location, std::string_view clipName, float volume) {
    const Impact* row = rowOf<Impact>(impacts, clipName);
    if (!row) {
        engine().log.warning("not defined");
        return;
    }
    playAtPoint(clipOf(row->clip, row->variant), location, std::clamp(volume, 0.0f, row->loudest), 1, 1, 0.15f);
}

// A clip that stays null means that nothing is said. Of the last two parameters just `race` is
// used: it chooses between the two lists for "runChase".
void soundManager::playVoice(std::string_view clipName, float basePitch, const vec3& location, float volume, int,
                             int race) {
    // Without a registered run the level counts as 0, so the lines of the early levels can be
    // heard.
    const int level = gameManager ? gameManager->currentCopLevel : 0;
    Clip clip = nullptr;
    float spatialBlend = 1;
    if (clipName == "arrest") {
        clip = randomClipOf("arrest");
    } else if (clipName == "openUp") {
        // From level 3 on this call is silent.
        if (level <= 2) clip = randomClipOf("openUp");
    } else if (clipName == "runChase") {
        clip = randomClipOf(race ? "runChase2" : "runChase1");
    } else if (clipName == "surrounded") {  // the first line is only for the early levels
        spatialBlend = 0.85f;
        clip = randomClipOf("surrounded");
        // A forbidden line is drawn again from index 1 on, so the second draw can't return it. If
        // the list has one clip, the range is empty and nothing is played.
        if (level >= 3 && clip == clipOf("surrounded", 0)) clip = randomClipOf("surrounded", 1);
    } else if (clipName == "carChase") {  // so is the third one here
        spatialBlend = 0.85f;
        clip = randomClipOf("carChase");
        // The second draw leaves out the last clip, which is the one at index 2 when the list has
        // three.
        if (level >= 3 && clip == clipOf("carChase", 2)) clip = randomClipOf("carChase", 0, 1);
    } else {
        engine().log.warning("not defined");
    }
    playAtPoint(clip, location, volume, spatialBlend, basePitch, 0.1f);
}

void soundManager::playBoxing(const vec3& location) {
    // The base pitch of 0.6 strays by 0.1, so a punch sounds at 0.5 to 0.7.
    playAtPoint(randomClipOf("punchBoxing"), location, 0.5f, 0.8f, 0.6f, 0.1f);
}

// Each call makes an object of its own, so these sounds overlap and don't cut one another off,
// unlike those of fxSource.
void soundManager::playAtPoint(Clip clip, const vec3& position, float volume, float spatialBlend, float basePitch,
                               float pitchRange) {
    // Callers pass null for silence. The test has to come first, since the clip's length is needed
    // below.
    if (!clip) return;
    SceneObject& place = scene().make("TempAudio");
    place.setPosition(position);
    auto& source = place.add<platform::AudioSource>();
    const platform::AudioMixer* mixer = engine().audio.mixer("masterMixer");
    source.output = mixer ? mixer->find("Master") : nullptr;
    source.volume = volume;
    source.pitch = basePitch + engine().random.range(-pitchRange, pitchRange);
    source.spatialBlend = spatialBlend;
    source.play(clip);
    place.destroyAfter(clip->length());
}

}  // namespace game
