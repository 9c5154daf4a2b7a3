#include "live/tournaments/core/TournamentTeamStatController.h"

#include "engine/base/Log.h"

namespace game {

void TournamentTeamStatController::updateTeamStat(const JSONNode& data) {
    if (!data.isObject()) return;
    constexpr const char *teamIdName = "teamId", *groupIdName = "groupId", *ownName = "0";
    teamId_ = data[teamIdName].value();
    groupId_ = data[groupIdName].value();
    members_.clear();
    teamScores_ = myPlace_ = myScores_ = 0;
    for (auto& [name, member] : data.members()) {
        if (name == teamIdName || name == groupIdName) continue;
        if (!member.isObject()) {
            Log::warning("a member of a tournament's group is none: " + name);
            continue;
        }
        members_.push_back({.gameName = member["game_name"].value(),
                            .photo = member["photo"].value(),
                            .league = member["league"].value(),
                            .score = member["score"].asInt(),
                            .thisPlayer = name == ownName,
                            .goldenTicket = member["goldenTicket"].asBool()});
        teamScores_ += members_.back().score;
    }
    std::ranges::stable_sort(members_, std::greater(),
                             [](auto& one) { return std::pair(one.score, one.thisPlayer); });
    auto own = std::ranges::find(members_, true, &TeamStat::thisPlayer);
    if (own == members_.end()) return;
    myPlace_ = int(own - members_.begin()) + 1;
    myScores_ = own->score;
}

}
