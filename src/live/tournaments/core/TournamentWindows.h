// The windows and talks of one kind of tournament, beside its controller, which each window is given as it opens. The game
// server may replace the names.
#pragma once

#include "core/game.h"
#include "core/json/JSONNode.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TournamentWindows : public Scriptlet {
public:
    std::string introductionPopup, qualifyPopup, tournamentMainPopup, leaderBoardPopup, countingResultsPopup,
        targetInfoPopup, leagueUpdatePopup, rewardPopup, leagueInfoPopup = "TournamentLeagueInfo";
    std::string firstStartConvName, nextStartConvName, finishConvName;

    void replaceNames(const JSONNode& data);

    // Without a name both callbacks come at once.
    void openTournamentPopup(const std::string& name, Action<> opened = {}, Action<> closed = {});
    void openQualifyPopup() { openTournamentPopup(qualifyPopup); }
    void openTournamentMainPopup() { openTournamentPopup(tournamentMainPopup); }
    void openCountingResultsPopup() { openTournamentPopup(countingResultsPopup); }
    void openLeagueInfoPopup() { openTournamentPopup(leagueInfoPopup); }

    // What people say at the beginning and after the end. The flags follow the player to other devices.
    bool needToShowStartConversation() const { return flag(showStartConversation); }
    void setNeedToShowStartConversation(bool isDue) { setFlag(showStartConversation, isDue); }
    bool needToShowFinishConversation() const {
        return !finishConvName.empty() && flag(showFinishConversation);
    }
    void setNeedToShowFinishConversation(bool isDue) { setFlag(showFinishConversation, isDue); }
    bool tellsOfStart() const { return !introductionPopup.empty() || !startTalk().empty(); }
    void showStartConv(Action<> finished);
    void showFinishConv(Action<> finished);

    static void describe(Describe<TournamentWindows>&);

private:
    static constexpr const char *showStartConversation = "_ShowStartConv",
                                *showFinishConversation = "_ShowFinishConv";

    std::string startTalk() const; // the first time another one than later
    bool flag(const std::string& key) const;
    void setFlag(const std::string& key, bool isSet);
};

}
