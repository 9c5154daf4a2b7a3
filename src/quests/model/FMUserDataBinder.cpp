/*
 * Brings the quest log and the player's stored quest states into line, and tells the server the
 * player's name and picture. setQuestStates reads the stored codes, then applies migrations,
 * closes what lies before abandoned quests, and starts those whose turn has come; each step builds
 * on the states left by the one before. Apart from that, a starting quest is applied once per
 * player. The sending is steered by one synced variable in Lua: while it is false and there is
 * something to tell, changes and retries lead to another attempt.
 */
#include "quests/model/FMUserDataBinder.h"

#include "app/startup/Events.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/Transition.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "net/UserInteractionServerApi.h"
#include "quests/model/MissingStars.h"
#include "quests/model/QuestFocusGroup.h"
#include "quests/model/QuestTopologySorter.h"

namespace game {

DESCRIBE(FMUserDataBinder) { d.base<UserDataBinder>(); }

namespace {

constexpr const char* syncedVariable = UserAvatarContainer::syncedLuaToServerName;

// A quest without user data counts as code 0.
int codeOf(const QuestModel& quest) {
    auto data = quest.questUserData();
    return data ? int(data->state.value()) : 0;
}

// Earlier versions stored shorter codes. An unknown one counts as the last state that the quest has surely passed, so that
// nothing is paid twice.
QuestState stateOf(const QuestModel& quest) {
    static constexpr QuestState states[] = {QuestState::Unassigned,         QuestState::Active,
                                            QuestState::CanBeDone,          QuestState::Success,
                                            QuestState::BuildingInProcess,  QuestState::FinalState,
                                            QuestState::ReadyToBeAbandoned, QuestState::Abandoned};
    // A stored 3 is first compared as 30, the longer form of the same state.
    int code = codeOf(quest);
    for (QuestState state : states)
        if (QuestModelUserData::codeOf(state) == code * 10) return state;
    // Searches from the end for the first state whose code isn't above the stored one, so the list
    // has to be in ascending order of codes. The search stops one short of the front, which makes
    // Unassigned the answer when nothing fits.
    return *std::find_if(std::rbegin(states), std::rend(states) - 1,
                         [&](QuestState state) { return *QuestModelUserData::codeOf(state) <= code; });
}

std::shared_ptr<QuestModel> questNamed(const std::string& name) {
    return D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
}

bool isAbandoned(const std::shared_ptr<QuestModel>& quest) {
    return QuestLog::getQuestState(quest->name()) == QuestState::Abandoned;
}

}

void FMUserDataBinder::make() {
    UserDataBinder::make();
    // This and onNewProgress both lead there. The number kept in the prefs sees to it that only
    // the first one has an effect.
    subscribe<LoadingTimeEvent>({this, &FMUserDataBinder::tryApplyStartingQuest});
    listen(DialogueLua::onVariableValueChanged, {this, &FMUserDataBinder::onVariable});
    listen(Localization::onLocalize, {this, &FMUserDataBinder::onLocalize});
    // The game may have ended before the server knew the name.
    if (auto prefs = D::i<PersistentPrefsManager>())
        prefs->ready().add({this, &FMUserDataBinder::updateNameAndAvatarOnServer});
}

void FMUserDataBinder::onNewProgress() {
    tryApplyStartingQuest();
    updateNameAndAvatarOnServer();
}

void FMUserDataBinder::onDestroy() {
    UserDataBinder::onDestroy();
    firstQuest.clear();
}

// What others may know of the player. Many have a face and never typed a name. Nothing: neither is there.
static JSONNode ownInfo() {
    JSONClass info;
    for (auto [key, variable] : {std::pair("game_name", FMUserDataBinder::nameVariable),
                                 std::pair("photo", UserAvatarContainer::userAvatarLuaName)})
        if (std::string text = DialogueLua::getVariable(variable); !text.empty() && text != "nil")
            info[key] = text;
    // Tested before the language is added, so a language alone is no reason to send anything.
    if (!info.count()) return {};
    info["lang"] = Localization::language();
    return info;
}

void FMUserDataBinder::setQuestStates() {
    auto quests = D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>();
    int group = QuestFocusGroup::id();
    for (auto& quest : quests) {
        QuestState state = stateOf(*quest);
        int code = codeOf(*quest), known = *QuestModelUserData::codeOf(state);
        // Neither the present code nor a short one of earlier versions. Each such code is logged
        // once, however many quests have it.
        if (code != known && code * 10 != known && unknownCodes_.insert(code).second)
            DebugConsole::log(Text::format("{0} has the unknown state {1}", quest->name(), code),
                              LogType::Error);
        // A quest that has begun but belongs to another focus group is closed. One that hasn't
        // begun stays Unassigned, and restartQuests passes over it.
        bool isOfOthers = state != QuestState::Unassigned && !quest->hasFocusGroup(group);
        setQuestState(*quest, isOfOthers ? QuestState::Abandoned : state);
    }
    migrate();
    // Collected after the migrations, since these may have abandoned more quests.
    Quests abandoned;
    std::ranges::copy_if(quests, std::back_inserter(abandoned), isAbandoned);
    abandonQuests(std::move(abandoned));
    restartQuests(quests);
}

// The log is set in any case, the player's data only when its state differs. So loading states
// that are already right sends no modifications.
void FMUserDataBinder::setQuestState(const QuestModel& quest, QuestState state) {
    QuestLog::setQuestState(quest.name(), state, true);
    auto data = quest.questUserData();
    if (data && data->questState() != state)
        Player::data()->applyUDModifications(data->createQuestStateModifications(state), {.mayWait = false});
}

void FMUserDataBinder::migrate() {
    auto prefs = D::i<PersistentPrefsManager>();
    auto migrations = StoryMigrations::instance();
    for (auto& migration : migrations->questMigrations) {
        // The pref holds the last version dealt with, so the list has to be in ascending order: a
        // lower version after a higher one would be skipped. With 3 stored and migrations 2, 4 and
        // 5, the first is passed over and 5 is stored in the end.
        if (prefs->getInt(QuestMigration::versionPref, 0) >= migration->migrationVersion) continue;
        if (migration->checkConditions())
            for (auto& [name, state] : migration->actions)
                if (auto quest = questNamed(name)) setQuestState(*quest, state);
        // Stored even if the conditions didn't hold, so each migration gets one chance per player.
        prefs->setInt(QuestMigration::versionPref, migration->migrationVersion);
    }
    // These have no version and run each time: the quest with the new name takes the state stored
    // under the old one.
    for (auto& [before, now] : migrations->questNamePatches) {
        auto old = questNamed(before), quest = questNamed(now);
        if (old && quest) setQuestState(*quest, stateOf(*old));
    }
    for (auto& migration : migrations->questStarsMigrations) migration.apply();
    MissingStars::pay();
}

void FMUserDataBinder::abandonQuests(Quests abandoned) {
    // The list grows while it is walked, so its size is read anew each round. If A leads to B and
    // B to C, an abandoned C adds B, and B then adds A. What is already abandoned isn't added
    // again, so the walk ends.
    for (size_t i = 0; i < abandoned.size(); ++i)
        for (auto& transition : Quests::value_type(abandoned[i])->parentTransitions)
            if (auto source = transition->sourceQuest.lock(); source && !isAbandoned(source)) {
                setQuestState(*source, QuestState::Abandoned);
                abandoned.push_back(source);
            }
}

// All before it are over, but it never began.
void FMUserDataBinder::restartQuests(const Quests& quests) {
    int group = QuestFocusGroup::id();
    for (auto& quest : quests) {
        // A quest without any before it is not started here.
        if (QuestLog::getQuestState(quest->name()) != QuestState::Unassigned ||
            !quest->hasFocusGroup(group) || quest->parentTransitions.empty())
            continue;
        bool isNext = std::ranges::all_of(quest->parentTransitions, [&](auto& transition) {
            auto source = transition->sourceQuest.lock();
            // A source that is gone or belongs to another focus group doesn't hold the quest back.
            return !source || !source->hasFocusGroup(group) || isAbandoned(source);
        });
        if (isNext) setQuestState(*quest, QuestState::Active);
    }
}

// A test may let new players begin in the middle of the story.
void FMUserDataBinder::tryApplyStartingQuest() {
    auto prefs = D::i<PersistentPrefsManager>();
    auto parameters = D::i<GameParameters>();
    // Taken out at once, so a name set from outside serves for one call. It goes before the one in
    // the parameters.
    std::string start = std::exchange(firstQuest, "");
    if (start.empty() && parameters) start = parameters->data().getString(startingQuestKey);
    if (!prefs || prefs->getInt(startingQuestApplied, 0)) return;
    // Noted before the name is looked at. A player who had no starting quest at this moment, or an
    // unknown one, isn't moved later.
    prefs->setInt(startingQuestApplied, 1);
    if (start.empty()) return;
    QuestTopologySorter sorter(*DialogueDatabaseController::instance()->masterDatabase());
    Quests before(sorter.black().rbegin(), sorter.black().rend());
    // Quests of a season are left out: they are neither abandoned here nor found as a start.
    std::erase_if(before, [](auto& quest) { return quest->seasonId; });
    auto first = std::ranges::find(before, start, [](auto& quest) { return quest->name(); });
    if (first == before.end() && start != afterTheLast)
        return DebugConsole::log("The story has no quest " + start + " to begin with", LogType::Error);
    // With the order a, b, c and a start at c, a and b remain and are abandoned, while c isn't
    // touched. For afterTheLast nothing was found, so nothing is cut off and the whole story is
    // over.
    before.erase(first, before.end());
    for (auto& quest : before) setQuestState(*quest, QuestState::Abandoned);
}

void FMUserDataBinder::onVariable(const std::string& name, const Value&) {
    // Clearing the synced variable is thus a request to send again. Setting it to true comes here
    // too, but ends at the test of that variable.
    if (name == syncedVariable || name == nameVariable) updateNameAndAvatarOnServer();
}

void FMUserDataBinder::onLocalize() {
    // The language is part of what the server was told. The change of the variable brings about
    // the sending through onVariable.
    if (isInited() && DialogueLua::findVariable(syncedVariable).asBool())
        DialogueLua::setVariable(syncedVariable, false);
}

void FMUserDataBinder::updateNameAndAvatarOnServer() {
    constexpr double retryInterval = 10; // seconds
    auto server = serverApi<UserInteractionServerApi>();
    // One request at a time. What changes meanwhile is noticed when the answer comes.
    if (!server || isSending_ || DialogueLua::findVariable(syncedVariable).asBool()) return;
    JSONNode info = ownInfo();
    if (info == nullptr) return;
    isSending_ = true;
    ServerApiCallbacks callbacks;
    callbacks.success = {this, [this, info] {
                             // Has to be cleared before the next attempt, which would otherwise
                             // return at once.
                             isSending_ = false;
                             // Name, picture and language are compared with those that were sent.
                             // If they differ, the variable stays false and the new ones go out.
                             if (info.toString() != ownInfo().toString())
                                 return updateNameAndAvatarOnServer(); // chosen while it was on its way
                             DialogueLua::setVariable(syncedVariable, true);
                         }};
    callbacks.fail = {this, [this] {
                          isSending_ = false;
                          // The variable is still false, so the attempt after ten seconds reads
                          // the info afresh and sends what is true then.
                          StepletRunner::immortalInstance()->delayedCall(
                              {this, &FMUserDataBinder::updateNameAndAvatarOnServer}, retryInterval, true);
                      }};
    server->changeUserInfo(callbacks, info);
}

}
