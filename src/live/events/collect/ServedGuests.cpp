#include "live/events/collect/ServedGuests.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SummedGoods.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

DESCRIBE(ServedGuests) {
    d.base<Scriptlet>();
    d.field("event", &ServedGuests::eventName);
    d.field("faces", &ServedGuests::faces);
    d.field("guest", &ServedGuests::guest);
    d.field("paid", &ServedGuests::paid);
}

// In two rows, if there are more than two.
void ServedGuests::onStart() {
    auto event = D::i<SinglePlayerEventManager>()->getEventByName(eventName).as<CollectSinglePlayerEvent>();
    if (!event || event->served().empty() || summedGoods(event->whatItGave()).size() != 1) return;
    constexpr float room = 300, largest = 130, aside = 140;
    int many = int(event->served().size()), rows = many > 2 ? 2 : 1, columns = (many + rows - 1) / rows;
    float size = std::min(largest / float(rows), room / float(columns));
    paid->setAnchoredPosition(paid->anchoredPosition() - Vec2(aside, 0));
    for (int i = 0; i < many; ++i) {
        auto place = instantiate(guest, guest->parent());
        float column = float(i % columns) - float(columns - 1) / 2;
        float row = float(i / columns) - float(rows - 1) / 2;
        place->get<UiRect>()->setSizeDelta({size, size});
        place->get<UiRect>()->setAnchoredPosition({column * size, -row * size});
        place->setActive(true);
        auto& face = faces[size_t(event->served()[size_t(i)]) % faces.size()];
        D::i<UserAvatarContainer>()->createView(face, place);
    }
}

}
