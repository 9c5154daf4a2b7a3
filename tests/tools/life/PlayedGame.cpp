/*
 * Starts the whole game on a folder of saved data, runs it until the island is ready, and then
 * reads or changes the player's state through the game's own models. What has to be waited for
 * goes through waitFor(), which runs frames until a condition holds. The counts are worked out
 * from quests, dialogue, purchases and saved files rather than from the wallet's balance, so a
 * test can set one against the other. The static methods reach the running game through its
 * registry and singletons, so they need a PlayedGame that has opened its island. With a server,
 * waitForLogIn() or meetServer() comes before the counts.
 */
#include "tests/tools/life/PlayedGame.h"

#include "app/login/SocialLoginCheck.h"
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/products/ProductModel.h"
#include "data/sync/WaitForSyncOperation.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestModel.h"
#include "engine/assets/ReadAhead.h"
#include "engine/device/Prefs.h"
#include "engine/libs/Web.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/ToyStore.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/save/IsoModelUserData.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "quests/model/QuestRewardUtility.h"
#include "social/letters/LetterGoods.h"
#include "social/letters/SocialRequestController.h"
#include "tests/support/KnownPlayer.h"

namespace game {

namespace {

Options optionsFor(const std::filesystem::path& folder, bool isOnline) {
    Options options = TestGame::withContent();
    options.data = folder;
    options.network = isOnline;
    return options;
}

// The state comes back as a number because callers compare by order: a quest counts as paid from
// SUCCESS_STATE_IND upwards, not only at that very state.
int codeOf(const std::string& quest) {
    return int(D::i<AbstractGEManager>()
                   ->getModelManager()
                   ->getModel<QuestModel>(quest)
                   ->questUserData()
                   ->state.value());
}

}

PlayedGame::PlayedGame(const std::filesystem::path& folder, const std::string& server, int clock,
                       const std::string& account)
    : engine(optionsFor(folder, !server.empty())) {
    ReadAhead::wantsPixels = false; // nobody looks
    // Clock, server address and player are put in place after the engine has its folder and before
    // the first scene loads, so that the game finds them as it starts.
    Prefs::setInt(DateTimeProvider::prefsName, clock);
    CustomBuildSettings::instance()->releaseServers.serverUrl = server;
    auto player =
        KnownPlayer::registered(account); // so the game server knows that several devices are one player's
    player->tag = "friends";
    player->knowsEverybody = true;
    Scenes::load("Preloader");
    engine.frames(1);
    Log::setStack(Log::Level::Exception, true); // the game that ships shows none
    // The field must exist before it can be asked whether it is initialized. The number of frames
    // is limited, so a lobby that never opens ends in the failed check below and not in an endless
    // loop. With a server, 10,000 frames of 0.002 seconds are 20 seconds of the game's time.
    for (int i = 0; i < 10'000 && !(island.field() && island.field()->isInitialized()); i++)
        server.empty() ? engine.frames(1) : frameWithServer();
    EXPECT_TRUE(island.tasks()) << "the lobby doesn't open";
}

void PlayedGame::frameWithServer() {
    constexpr double frame = 0.002;
    engine.frames(1, frame);
    Web::wait(frame); // the game's clock doesn't run ahead of an answer
}

void PlayedGame::copy(const std::filesystem::path& from, const std::filesystem::path& to) {
    // The target is emptied first, so nothing of an earlier copy is left in it. It must therefore
    // not be the source or a folder around it.
    std::filesystem::remove_all(to);
    std::filesystem::create_directories(to);
    // A hard link is a second name for the same file, so writing to a database through either
    // folder would change both, and both folders must be on one file system. Only databases
    // directly in the folder are linked; subfolders are copied with all they contain.
    for (auto& file : std::filesystem::directory_iterator(from))
        if (file.path().extension() == ".sqlite")
            std::filesystem::create_hard_link(file, to / file.path().filename());
        else
            std::filesystem::copy(file, to / file.path().filename(),
                                  std::filesystem::copy_options::recursive);
}

// On a busy machine the server may need some tries.
static void waitFor(PlayedGame& game, const char* what, const std::function<bool()>& isDone) {
    using Clock = std::chrono::steady_clock;
    // The limit is in real time, whatever the game's clock shows. The condition is asked before
    // each frame, so one that holds already costs no frame.
    for (auto end = Clock::now() + std::chrono::minutes(5); !isDone() && Clock::now() < end;)
        game.frameWithServer();
    // Asked once more after the loop, so a condition must give the same answer when repeated. A
    // failure is noted, but the caller goes on.
    EXPECT_TRUE(isDone()) << what;
}

// These values are asked for once the right progress is here.
void PlayedGame::waitForLogIn() {
    waitFor(*this, "log-in", [] {
        auto prefs = D::i<ServerSidePrefs>(); // some services come only after the island
        return prefs && prefs->isInited();
    });
    waitFor(*this, "the island, which may be opened anew", IslandPlayer::isThere);
}

void PlayedGame::meetServer() {
    waitForLogIn();
    // The store comes first, so that the goods it pays out are there before the wait for sending
    // begins.
    waitFor(*this, "the store, which delivers what was paid", isStoreDone);
    bool isAllSent = false;
    userData()->modificationsSyncCompleted().add([&](bool isSent) { isAllSent = isSent; });
    // The value is the present time, so it differs from that of the last meeting and counts as a
    // change. everything() leaves the model "met" out for that reason.
    userData()->applyUDModifications( // so that there is something to send
        {UDModification::createStringUDModification<PersistentPrefModel>(
            "met", "data", Text::toText(DateTimeProvider::utcNow().time_since_epoch().count()))},
        {.mayWait = false}); // for the end of a talk
    waitFor(*this, "all changes are sent", [&] { return isAllSent; });
    // Fetching starts only after this side's changes are sent. What arrives may open the island
    // anew, hence the second wait for it before the post is looked up.
    Steplet fetching = WaitForSyncOperation().execute();
    waitFor(*this, "all changes are here", [&] { return fetching.hasEnded(); });
    waitFor(*this, "the island, which may be opened anew", IslandPlayer::isThere);
    waitFor(*this, "the post", [] { return bool(D::i<SocialRequestController>()); });
    D::i<SocialRequestController>()->refresh();
    waitFor(*this, "the letters", [] { return waitingLetters() >= 0; });
}

int PlayedGame::count(const std::string& resource) { return PlayerWallet::of(resource)->value(); }
std::shared_ptr<AbstractGEUserDataManager> PlayedGame::userData() { return Player::data(); }

void PlayedGame::winLevel(int gold) {
    auto changes = RuxaLevelManager::createCompletionModifications(
        RuxaLevelManager::instance()->getLastAvailableLevel());
    // Gold and star join the changes that complete the level, and all are applied in one call.
    // After winLevel(20) the list also holds the changes for 20 gold and 1 star.
    for (auto [resource, amount] : {std::pair("gold", gold), {PlayerWallet::starResource, 1}})
        std::ranges::copy(PlayerWallet::of(resource)->createModificationByValue(amount),
                          std::back_inserter(changes));
    PlayerWallet::apply(changes);
}

int PlayedGame::starsOfPaidTasks() {
    int stars = 0;
    for (auto& quest : StoryQuests::instance()->quests)
        if (codeOf(quest.name) >= QuestModelUserData::SUCCESS_STATE_IND) stars += quest.stars;
    return stars;
}

PlayedGame::Gifts PlayedGame::giftsOfStory() {
    Gifts gifts;
    constexpr int goldOfFirstLogin = 50;
    if (Claims::isPaid(SocialLoginCheck::claim)) gifts.gold = goldOfFirstLogin;
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    auto addReward = [&](auto& record) {
        // Many records carry no reward, and one that was not received yet must not count: the sum
        // is what the player should have by now.
        if (record->rewardProduct.empty() || !QuestRewardUtility::isRewardReceived(*record)) return;
        auto product =
            D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(record->rewardProduct);
        for (auto& change : product->modifications()) {
            // A change without a delta, such as one that sets a value, adds 0.
            int amount = int(change->change.delta.value_or(0));
            if (change->model_name_id == "gold") gifts.gold += amount;
            if (change->model_name_id == tool) gifts.tools += amount;
        }
    };
    std::ranges::for_each(story->items, addReward);
    std::ranges::for_each(story->locations, addReward);
    for (auto& talk : story->conversations)
        for (auto& entry : talk->dialogueEntries) {
            std::string sequence = entry->sequence();
            size_t order = sequence.find("GiveGold(");
            int gold = 0;
            char mark[60] = "";
            // "GiveGold(25,pier)" gives gold 25 and mark "pier". The width 59 leaves room in mark
            // for the closing zero. A blank after the comma would become part of the mark.
            if (order != sequence.npos) std::sscanf(&sequence[order], "GiveGold(%d,%59[^)])", &gold, mark);
            // The variable named by the mark tells whether this gold was given. Without an order
            // in the sequence gold is still 0, so nothing is added whatever the variable holds.
            if (!DialogueLua::getVariable(mark).empty()) gifts.gold += gold;
        }
    return gifts;
}

int PlayedGame::goldOfPacks() {
    int gold = 0;
    for (auto& pack : D::i<PurchaseJournal>()->purchases())
        for (auto& change : pack.goods)
            if (change->model_name_id == "gold") gold += int(change->change.delta.value_or(0));
    return gold;
}

int PlayedGame::takenLetters() {
    int taken = 0;
    for (auto& pref : D::i<AbstractGEManager>()->getModelManager()->getModels<PersistentPrefModel>())
        taken += pref->name().starts_with("letter.") && Claims::isPaid(pref->name());
    return taken;
}

int PlayedGame::waitingLetters() {
    // Three things must hold before the number means anything: the post exists, its requests are
    // loaded, and no letter is still noted. Otherwise -1 keeps "not known yet" apart from an empty
    // box, which gives 0.
    auto box = D::i<SocialRequestController>();
    return box && box->isRequestsLoaded() && LetterGoods::noted().empty()
               ? int(box->getIncomingByType("send_life").size())
               : -1;
}

// Each has a note that names its player, but for those before the first log-in.
static std::vector<JSONNode> sales() {
    // Read from the store's own file, not from the game's progress, so that the two can be
    // compared. Without a file there are no sales.
    auto file = FileWriter::read(FileUtils::getSandBoxPathToFile(ToyStore::fileName));
    auto all = JSONNode::parse(file.value_or("{}"))["sold"].childs();
    auto data = std::dynamic_pointer_cast<BaseGEUserDataManager>(PlayedGame::userData());
    auto account = D::i<ISocialNetworkService>()->user(); // null before a log-in
    bool isFirst = !account || account->id() == PlayedGame::firstAccount;
    std::erase_if(all, [&](auto& sale) {
        // A note of four parts has the player third: "a.b.p7.c" is kept only for player p7. A note
        // of any other form names nobody, and its sale is kept only before a log-in or for the
        // first account.
        auto note = Text::split(sale["note"].value(), ".");
        return note.size() == 4 ? note[2] != data->player() : !isFirst;
    });
    return all;
}

std::vector<std::string> PlayedGame::missingSales() {
    std::vector<std::string> missing;
    // The wallet keeps a mark for each transaction it has paid out, made of the prefix and the
    // transaction's number. A sale without its mark is missing.
    for (auto& sale : sales())
        if (!PlayerWallet::wasGiven(PurchaseJournal::markPrefix + sale["transaction"].value()))
            missing.push_back(sale["transaction"].value());
    return missing;
}

bool PlayedGame::isStoreDone() {
    // Also true when nothing was sold, so meetServer() doesn't wait for a player who bought
    // nothing.
    return std::ranges::all_of(sales(), [](auto& sale) { return sale["isComplete"].asBool(); });
}

std::vector<std::string> PlayedGame::boughtLooks(const std::string& thing) {
    std::vector<std::string> looks;
    auto object = IslandPlayer::thing(thing);
    // No list at all counts as an empty one. Bought states that the player can't select himself
    // are left out.
    for (auto& name : object->model()->isoUserData()->boughtStateNames().value_or(std::vector<std::string>()))
        if (object->stateList()[size_t(object->indexOfState(name))].isSelectableByPlayer)
            looks.push_back(name);
    return looks;
}

std::set<std::string> PlayedGame::possessions() {
    // The first word of each line keeps the kinds apart, so that a level and a task of the same
    // name remain two entries.
    std::set<std::string> all;
    for (auto& level : D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>())
        if (level->lvlUD()->isComplete()) all.insert("level " + level->name());
    if (PlayerWallet::wasGiven(gift)) all.insert(gift);
    for (auto& quest : StoryQuests::instance()->quests)
        if (codeOf(quest.name) >= QuestModelUserData::SUCCESS_STATE_IND) all.insert("task " + quest.name);
    for (auto& [name, object] : IslandPlayer::field()->objects())
        if (object.as<IsoStaticObject>())
            for (auto& look : boughtLooks(name)) all.insert("look " + name + " " + look);
    return all;
}

// "gift:rank.2.40:gold"
std::set<std::string> PlayedGame::givenMarks() {
    std::set<std::string> marks;
    // Here the file must exist: unlike in sales(), there is nothing to fall back on.
    auto progress = JSONNode::parse(FileWriter::read(FileUtils::getSandBoxPathToFile("ud.json")).value());
    // The part before the last dot is kept: in "gift:rank.2.40:gold" that dot is at 11, so 6
    // characters from 5 on give "rank.2". Several goods of one gift thus make one mark.
    for (auto& name : progress["latestAppliedMods"].asObject().getKeys())
        if (name.starts_with("gift:")) marks.insert(name.substr(5, name.rfind('.') - 5));
    return marks;
}

// Each visit writes anew when it was.
static std::string withoutVisit(std::string story) {
    size_t from = story.find("Variable[\"hoursSinceLastSession\"]");
    // The semicolon stays: "a;Variable[...]=5;b" becomes "a;;b". If none follows, everything from
    // the variable on is cut.
    return from == story.npos ? story : story.erase(from, story.find(';', from) - from);
}

std::string PlayedGame::everything() {
    using Resource = ResourceUserData;
    static const std::set<std::string> own{Resource::lastChangeValueTimeFieldName,
                                           Resource::infiniteSeenFieldName,
                                           Resource::infiniteUptimeFieldName};
    // Sorted, so that two devices with the same values give the same text, in whatever order their
    // models are kept.
    std::set<std::string> lines;
    for (auto& [type, models] : D::i<AbstractGEManager>()->getModelManager()->models())
        for (auto& model : models)
            for (auto* field : model->userData() ? model->userData()->fields() : std::vector<GEUDField*>()) {
                auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
                auto* text = dynamic_cast<GEUDFieldString*>(field);
                std::string since = Text::toText(field->lastModificationTime());
                // A number is written without its time, so equal values match even if they were
                // changed at different moments. A text carries its time before the tab.
                if (!field->isDefault() && !own.contains(field->name()) && model->name() != "met")
                    lines.insert(model->name() + "." + field->name() + " " +
                                 (number ? Text::toText(number->value())
                                         : since + "\t" + withoutVisit(text->value())) +
                                 "\n");
            }
    return Text::join(std::vector<std::string>(lines.begin(), lines.end()), "");
}

// Such as "pier is ruined and not plank"; empty when all is there.
static std::string whatDoesntStand() {
    std::map<std::string, std::string> expected; // by thing; empty where the player chooses a look
    for (auto& quest : StoryQuests::instance()->quests) {
        // Relies on the quests being in the order of the story: the first that hasn't come far
        // enough ends the search, and those after it are not expected.
        if (codeOf(quest.name) < QuestModelUserData::ABANDONED_STATE_IND) break;
        // A later quest for the same thing replaces the earlier entry. If one makes the pier
        // "plank" and the next "stone", only "stone" is expected.
        expected[quest.thing] = quest.choice ? "" : quest.state;
        for (auto& [thing, state] : quest.also) expected[thing] = state;
    }
    for (auto& [name, state] : expected) {
        auto thing = IslandPlayer::field()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
        auto* now = thing->currentStateSilent();
        // Where the state is fixed, a later one will do as well: with index 2 expected, index 3
        // passes. This needs the states of a thing to be listed in the order in which they are
        // built.
        bool isDone = state.empty() ? now->isSelectableByPlayer : // the next task may be under way
                          thing->currentStateInd() >= thing->indexOfState(state);
        if (!isDone) return name + " is " + now->name + " and not " + state;
    }
    return "";
}

void PlayedGame::expectPaidThingsStand() {
    if (D::i<DelayedChanges>()->isLocked()) return; // it follows other devices when the talk is over
    EXPECT_EQ(whatDoesntStand(), "");
}

void PlayedGame::waitForPaidThings() {
    if (D::i<DelayedChanges>()->isLocked()) return;
    // isThere() has to be asked first, because whatDoesntStand() looks things up on the island's
    // field, which may be gone while the island opens anew.
    waitFor(*this, "what other devices have paid for",
            [] { return IslandPlayer::isThere() && whatDoesntStand().empty(); });
}

bool PlayedGame::isSaved() {
    double start = Time::real();
    // The callback refers to this local flag, which is why the loop has no limit: leaving before
    // the callback has run would leave it with a dead reference. A late save shows only in the
    // result.
    bool isDone = false;
    userData()->whenSaved([&] { isDone = true; });
    while (!isDone) engine.frames(1);
    return Time::real() - start < 0.45;
}

}
