#include "traffic/pastime.h"

namespace game {

Routine pastime::invite() {
    constexpr int popularity = 75;  // percent
    co_await endOfFrame();          // what it belongs to is switched on before it is laid
    if (engine().random.range(0, 100) >= popularity) co_return;
    if (auto* people = find<peasantManager>("peasantManager")) people->placeGuest(*this);
}

}  // namespace game
