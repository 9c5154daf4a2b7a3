#include "live/tournaments/core/TournamentWindows.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/ServerSidePrefs.h"
#include "engine/device/Prefs.h"
#include "engine/scene/SceneNode.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "lobby/life/IslandCast.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static constexpr const char* firstStartKey = "_firstStart";

using Names = std::vector<std::pair<const char*, std::string TournamentWindows::*>>;

static const Names& popupNames() {
    using T = TournamentWindows;
    static const Names names{{"introductionPopup", &T::introductionPopup},
                             {"qualifyPopup", &T::qualifyPopup},
                             {"tournamentMainPopup", &T::tournamentMainPopup},
                             {"leaderBoardPopup", &T::leaderBoardPopup},
                             {"countingResultsPopup", &T::countingResultsPopup},
                             {"targetInfoPopup", &T::targetInfoPopup},
                             {"leagueUpdatePopup", &T::leagueUpdatePopup},
                             {"rewardPopup", &T::rewardPopup},
                             {"leagueInfoPopup", &T::leagueInfoPopup}};
    return names;
}
static const Names& talkNames() {
    using T = TournamentWindows;
    static const Names names{{"firstStartConvName", &T::firstStartConvName},
                             {"nextStartConvName", &T::nextStartConvName},
                             {"finishConvName", &T::finishConvName}};
    return names;
}

DESCRIBE(TournamentWindows) {
    d.base<Scriptlet>();
    for (auto& [name, member] : popupNames()) d.field(name, member).tag("names", "popups");
    for (auto& [name, member] : talkNames()) d.field(name, member);
}

void TournamentWindows::replaceNames(const JSONNode& data) {
    for (auto* names : {&popupNames(), &talkNames()})
        for (auto& [name, member] : *names)
            if (data[name].isData()) this->*member = data[name].value();
}

void TournamentWindows::openTournamentPopup(const std::string& name, Action<> opened, Action<> closed) {
    auto popups = D::i<IPopupManager>();
    if (name.empty() || !popups) {
        opened();
        return closed();
    }
    auto setUp = [this, opened](Ref<Popup> popup) {
        popup->objectiveInit({Value(node()->get<BaseTournamentController>())});
        opened();
    };
    popups->openPopup(name, {.opened = {this, setUp},
                             .closed = {this, [closed](Ref<Popup>) { closed(); }},
                             .aborted = {this, [closed](std::string) { closed(); }}});
}

static std::string keyOf(const TournamentWindows& windows, const std::string& key) {
    return windows.node()->get<BaseTournamentController>()->tournamentPrefix + key;
}
bool TournamentWindows::flag(const std::string& key) const {
    return D::i<ServerSidePrefs>()->data().getString(keyOf(*this, key)) == "1";
}
void TournamentWindows::setFlag(const std::string& key, bool isSet) {
    if (flag(key) != isSet) D::i<ServerSidePrefs>()->setValueToString(keyOf(*this, key), isSet ? "1" : "0");
}

std::string TournamentWindows::startTalk() const {
    auto& talk = Prefs::has(keyOf(*this, firstStartKey)) ? nextStartConvName : firstStartConvName;
    return IslandCast::areAllHereFor(talk) ? talk : "";
}

void TournamentWindows::showStartConv(Action<> finished) {
    bool isDue = needToShowStartConversation();
    setNeedToShowStartConversation(false);
    if (!isDue) return finished();
    std::string title = startTalk();
    if (!title.empty()) Prefs::setInt(keyOf(*this, firstStartKey), 0);
    auto controller = node()->get<BaseTournamentController>();
    if (controller->is(BaseTournamentController::States::Introduction)) controller->nextState();
    IslandCast::tell(title, std::move(finished));
}

void TournamentWindows::showFinishConv(Action<> finished) {
    bool isDue = needToShowFinishConversation();
    setNeedToShowFinishConversation(false);
    isDue ? IslandCast::tell(finishConvName, std::move(finished)) : finished();
}

}
