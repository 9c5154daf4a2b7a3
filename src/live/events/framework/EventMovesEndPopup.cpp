#include "live/events/framework/EventMovesEndPopup.h"

#include "core/registry/ComponentProvider.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"

namespace game {

DESCRIBE(EventMovesEndPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("dontShowAgain", &EventMovesEndPopup::dontShowAgain);
}

void EventMovesEndPopup::onHide(PopupState previous, bool isSilent) {
    if (auto event = singleEvent().as<RuxaBaseSinglePlayerEvent>(); event && dontShowAgain)
        event->setLoseInfoWanted(!dontShowAgain->isOn());
    SinglePlayerEventStartPopup::onHide(previous, isSilent);
}

namespace {

class EventLossProvider : public IMechanicPopupProvider {
public:
    std::string getPopupName(GameState state, const LvlModel& level) override {
        event_ = nullptr;
        auto manager = Ref<SinglePlayerEventManager>(D::i<SinglePlayerEventManager>())
                           .as<RuxaSinglePlayerEventManager>();
        if (state != GameState::Prelose || !manager) return "";
        for (auto& one : manager->activeNotFinishedEvents()) {
            auto event = one.as<RuxaBaseSinglePlayerEvent>();
            if (!event || !event->isTargetLevel(level) || !event->isLoseInfoWanted()) continue;
            if (auto name = event->getPreLosePopupName(); !name.empty()) {
                event_ = one;
                return name;
            }
        }
        return "";
    }
    PopupArguments popupArguments() const override { return {Value(event_)}; }
    static void describe(Describe<EventLossProvider>&);

private:
    Ref<BaseSinglePlayerEvent> event_;
};

DESCRIBE(EventLossProvider) { d.base<IMechanicPopupProvider>().creates<IMechanicPopupProvider>(); }

}

}
