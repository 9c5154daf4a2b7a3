/*
 * Turns the stored texts of a selector into values that can be compared and shown. The condition
 * is parsed as soon as its text is set, while the lobby text is only kept and parsed at the first
 * read. A board that is handed over takes the selector's id and name, and that name is the key
 * under which it is stored.
 */
#include "models/catalogue/InGameSelectorModel.h"

namespace game {

DESCRIBE(InGameSelectorModel) {
    using M = InGameSelectorModel;
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(geModelAttribute, "ingame_selector");
    d.field("ConditionStr", &M::conditionStr, &M::setConditionStr).tag(modelField, "condition");
    d.field("Priority", &M::priority).tag(modelField, "priority");
    d.field("LevelId", &M::levelId).tag(modelField, "level_id");
    d.field("UpdatedAtTS", &M::updatedAtTS).tag(modelField, "updated_at");
    d.field("LobbyDataString", &M::lobbyDataString, &M::setLobbyDataString).tag(modelField, "lobby_data");
}

namespace {

// The number that follows the first `before` in the text, if `after` comes next.
std::optional<int> numberBetween(std::string_view text, std::string_view before, std::string_view after) {
    size_t start = text.find(before);
    if (start == text.npos) return {};
    text.remove_prefix(start + before.size());
    // If the digits run to the end, the search gives npos, and min makes that the length of the
    // text. For "attempted_3_times" the rest is "3_times": length 1, then "_times" matches and the
    // result is 3. An empty `after` matches whatever follows.
    size_t length = std::min(text.find_first_not_of("0123456789"), text.size());
    return text.substr(length).starts_with(after) ? Text::parse<int>(text.substr(0, length)) : std::nullopt;
}

}

void InGameSelectorModel::setConditionStr(std::string text) {
    conditionStr_ = std::move(text);
    // Set first, so that a text that fits no branch ends as unknown. conditionArgs_ is written
    // only by the two forms with a number and otherwise keeps its former value, so it means
    // something only together with condition().
    condition_ = ConditionType::unknown;
    if (conditionStr_ == "passed") {
        condition_ = ConditionType::levelCompleted;
    } else if (conditionStr_ == "payed_recently") {
        condition_ = ConditionType::anythingBought;
    } else if (auto group = numberBetween(conditionStr_, "focusGroup_", "")) {
        condition_ = ConditionType::focusGroup;
        conditionArgs_ = *group;
    } else if (auto attempts = numberBetween(conditionStr_, "attempted_", "_times")) {
        condition_ = ConditionType::levelFailed;
        conditionArgs_ = *attempts;
    }
}

void InGameSelectorModel::setInGame(std::shared_ptr<InGameModel> inGame) {
    if (inGame == inGame_) return;
    // Comes before the null check, because taking the board away is a change, too. Setting the
    // same board again has already returned and leaves the status alone.
    setStatus(GEMStatus::Modified);
    inGame_ = std::move(inGame);
    if (!inGame_) return;
    inGame_->id = id;
    inGame_->name = name();
}

void InGameSelectorModel::setLobbyDataString(std::string text) {
    lobbyDataString_ = std::move(text);
    // Drops what was parsed from the former text; the next lobbyData() reads the new one.
    lobbyData_ = {};
}

const LobbyData& InGameSelectorModel::lobbyData() const {
    // isEmpty stands for "not parsed yet". The reference that is returned points to the member, so
    // its content changes after the next setLobbyDataString.
    if (lobbyData_.isEmpty && !lobbyDataString_.empty()) lobbyData_.parseJson(lobbyDataString_);
    return lobbyData_;
}

}
