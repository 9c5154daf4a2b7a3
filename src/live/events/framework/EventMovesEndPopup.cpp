#include "live/events/framework/EventMovesEndPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "live/events/framework/RuxaBaseSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "presentation/popups/MechanicPopupsProvidersContainer.h"

namespace game {

DESCRIBE(EventMovesEndPopup) {
    d.base<SinglePlayerEventStartPopup>();
    d.field("dontShowAgain", &EventMovesEndPopup::dontShowAgain);
    d.field("stakeLabel", &EventMovesEndPopup::stakeLabel);
    d.field("stakeKey", &EventMovesEndPopup::stakeKey);
}

void EventMovesEndPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventStartPopup::objectiveInit(arguments);
    auto event = singleEvent().as<RuxaBaseSinglePlayerEvent>();
    if (stakeLabel && event)
        stakeLabel->text = Localization::get(stakeKey + "_" + Text::toText(event->atStake()));
}

void EventMovesEndPopup::onHide(PopupState previous, bool isSilent) {
    if (auto event = singleEvent().as<RuxaBaseSinglePlayerEvent>(); event && dontShowAgain)
        event->setLoseInfoWanted(!dontShowAgain->isOn());
    SinglePlayerEventStartPopup::onHide(previous, isSilent);
}

namespace {

// First what the player would lose, then what running tournaments have to say, then what wouldn't be won.
class EventLossProvider : public IMechanicPopupProvider {
public:
    explicit EventLossProvider(bool isLost = true) : isLost_(isLost) {}
    int order() const override { return isLost_ ? -1 : 1; }
    std::string getPopupName(GameState state, const LvlModel& level) override {
        event_ = nullptr;
        auto manager = Ref<SinglePlayerEventManager>(D::i<SinglePlayerEventManager>())
                           .as<RuxaSinglePlayerEventManager>();
        if (state != GameState::Prelose || !manager) return "";
        for (auto& one : manager->activeNotFinishedEvents()) {
            auto event = one.as<RuxaBaseSinglePlayerEvent>();
            if (!event || event->losesWithLevel() != isLost_ || !event->isTargetLevel(level) ||
                !event->isLoseInfoWanted())
                continue;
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
    bool isLost_;
    Ref<BaseSinglePlayerEvent> event_;
};

class EventMissedProvider : public EventLossProvider {
public:
    EventMissedProvider() : EventLossProvider(false) {}
    static void describe(Describe<EventMissedProvider>&);
};

DESCRIBE(EventLossProvider) { d.base<IMechanicPopupProvider>().creates<IMechanicPopupProvider>(); }
DESCRIBE(EventMissedProvider) { d.base<EventLossProvider>().creates<IMechanicPopupProvider>(); }

}

}
