#include "collection/prizes/prizeDraw.h"

#include <algorithm>

#include "core/purse.h"
#include "core/quests.h"
#include "people/characterTable.h"
#include "vehicles/vehicleTable.h"

namespace game {

namespace {

using Kind = Prize::Kind;

/// The band in which a number from 0 to 99 falls; beyond the last: their count.
int bandOf(int value, std::initializer_list<int> widths) {
    int band = 0;
    for (int width : widths) {
        if ((value -= width) < 0) break;
        ++band;
    }
    return band;
}

/// Whoever has had bad luck for long enough gets something legendary.
int rarityOf(Engine& engine, const PrizeDraw& draw) {
    constexpr int patience = 25;
    platform::Store& store = engine.store;
    const int rarity = draw.drawRarity(engine);
    if (rarity == keys::legendary) return rarity;
    store.add("nonLegCounter", 1);
    if (store.getInt("nonLegCounter") <= patience) return rarity;
    store.set("nonLegCounter", 0);
    return keys::legendary;
}

int anyOf(Engine& engine, const Prize& prize) {
    const auto count = [&](const auto& table) { return static_cast<int>(table[prize.rarity].size()); };
    const int entries = prize.kind == Kind::vehicle ? count(engine.tables.get<VehicleTable>())
                                                    : count(engine.tables.get<CharacterTable>());
    const int first = prize.rarity == keys::common ? 1 : 0;  // everybody has the first common ones
    return engine.random.range(first, entries);
}

/// The first rare and the first epic prizes are chosen, so that they please.
int numberOf(Engine& engine, const Prize& prize, bool isAlone) {
    platform::Store& store = engine.store;
    const int number = anyOf(engine, prize);
    const bool isCharacter = prize.kind == Kind::character;
    if (prize.rarity == keys::rare && !isAlone && !store.getInt("firstRare")) {
        if (isCharacter) store.set("firstRare", 1);
        return isCharacter ? 11 : 5;
    }
    if (prize.rarity == keys::epic && isAlone && isCharacter && !store.getInt("secondSpin")) {
        store.set("secondSpin", 1);
        return engine.random.range(0, 100) < 25 ? 7 : 0;
    }
    return number;
}

/// Whoever had it already gets a card for it.
PrizeDraw::Won give(Engine& engine, const Prize& prize) {
    const bool isNew = collect(engine, prize);
    if (!isNew) {
        collect(engine, {{prize.rarity}, Kind::card});
        engine.store.add(keys::sideQuestProgress(sideQuests::duplicatesWon), 1);
    }
    return {prize, isNew};
}

bool pay(Engine& engine, bool paidByVideo) {
    if (spend(engine, turnPrice)) return true;
    return paidByVideo && spend(engine, coins(engine));
}

}  // namespace

int PrizeDraw::drawRarity(Engine& engine) const {
    return bandOf(engine.random.range(0, 100), {kansCommon, kansRare, kansEpic});
}

std::optional<PrizeDraw::Turn> PrizeDraw::turn(Engine& engine, bool paidByVideo) const {
    constexpr int generous = 99;  // the kind isn't drawn: as long as the bands leave room, every turn brings all three
    constexpr Kind kinds[] = {Kind::card, Kind::vehicle, Kind::character};
    const platform::Store::Group together(engine.store);
    if (!pay(engine, paidByVideo)) return {};
    engine.store.add("spinTimes", 1);

    Turn turn{rarityOf(engine, *this), {}};
    int band = bandOf(generous, {kansUpgrade, kansVehicle, kansPerson});
    if (forceItem) {
        if (std::clamp(forceRarity, 1, 4) != forceRarity || std::clamp(forceResult, 1, 4) != forceResult) {
            engine.log.error("There is something wrong with the code!");
            return turn;
        }
        turn.rarity = forceRarity - 1;
        band = forceResult - 1;
    }
    const bool isAlone = band < 3;
    for (Kind kind : kinds) {
        if (isAlone && kind != kinds[band]) continue;
        Prize prize{{turn.rarity}, kind};
        if (kind != Kind::card) prize.number = forceItem ? forceNumber : numberOf(engine, prize, isAlone);
        turn.won.push_back(give(engine, prize));
    }
    return turn;
}

}  // namespace game
