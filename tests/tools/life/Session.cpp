/*
 * Plays the game by chance and enters what each deed should change in the diary before the deed
 * can pay or cost anything. play() waits for the island, has doSomething() pick one deed, and then
 * marks the entries as certain once the game says it is saved. A deed first looks whether it is
 * possible and returns without an entry if not, so a turn may pass with nothing done. A process
 * that dies between entry and deed leaves one entry more than was done, which the reader of the
 * diary must allow for. Packs and letters get no entry, and neither does a change of the clock.
 */
#include "tests/tools/life/Session.h"

#include "core/ports/ILobbyCycleController.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/parameters/GameParameters.h"
#include "engine/scene/Scenes.h"
#include "goods/adverts/AdHistory.h"
#include "goods/adverts/AdsProductController.h"
#include "goods/adverts/AdvertisementManager.h"
#include "goods/billing/ToyStore.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/DailyBonusPopup.h"
#include "live/bonuses/GiftRewardPopup.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "live/experience/ExperienceController.h"
#include "outreach/adverts/FilmWindow.h"
#include "presentation/rewards/RewardPopupView.h"
#include "social/letters/SocialRequestController.h"
#include "tests/support/Buyer.h"
#include "tests/support/QuietStory.h"
#include "ui/popups/PopupManager.h"

namespace game {

// While somebody talks or a popup is open, no player gets at anything there.
static bool isIslandFree() {
    // Without a lobby controller the answer is no, so the deeds that ask here need no check of
    // their own for it.
    auto lobby = S::di<ILobbyCycleController>();
    return lobby && !lobby->isSomethingHappening();
}

void Session::play(int deeds) {
    for (int i = 0; i < deeds; i++) {
        // Counts the frames spent without an island. At 300, 600 and so on the lobby is asked for
        // again, since waiting alone would not lead out of a level.
        for (int waited = 1; !game_.island.isThere(); waited++) {
            game_.engine.frames(1);
            if (waited % 300 == 0) D::i<IGameSceneLoader>()->loadLobby(); // a talk has led into a level
        }
        doSomething();
        // Saved is a count from the front, so it vouches for all entries up to begun at once. With
        // 5 begun and 3 saved, an unsaved game leaves the 3, and the last two deeds may or may not
        // be on the disk.
        if (game_.isSaved()) diary_.saved = int(diary_.begun);
        // One time in three up to 19 seconds pass, so that deeds also follow each other at once.
        if (random_.range(0, 3) == 0) game_.engine.seconds(random_.range(0, 20));
    }
}

void Session::doSomething() {
    breakOffTalk(); // a player hears it out first, or comes back to it
    // The upper bound is left out, so 0 to 16 come up. A level is won for 15 and 16, two times in
    // 17, as often as a task is paid. A new case needs a higher bound too, or it takes its chance
    // from the levels.
    switch (random_.range(0, 17)) {
    case 0:
    case 1:
        return payTask();
    case 2:
        return void(game_.island.finishTask(random_.range(1, 90)));
    case 3:
        return hurryBuilding();
    case 4:
        return buyLook();
    case 5:
        return setClock();
    case 6:
        return buyTools();
    case 7:
        return useTool();
    case 8:
        return takeGift();
    case 9:
        return buyPack();
    case 10:
        return takeParcel();
    case 11:
        return takeBox();
    case 12:
        return takeRank();
    case 13:
        return watchFilm();
    case 14:
        return takeLetters();
    default:
        return winLevel();
    }
}

void Session::winLevel() {
    auto level = D::i<IGameSceneLoader>()->nextLevel();
    if (!level) return;
    int gold = random_.range(1, 200);
    // The gold is chosen here and handed to the game, so both sides work with the same number. The
    // one star is what a won level is expected to bring.
    diary_.begin("level " + level->name(), gold, 1);
    game_.winLevel(gold);
}

void Session::payTask() {
    auto tasks = game_.island.tasks();
    if (!isIslandFree() || !tasks->canPay()) return;
    // Costs are entered as negative amounts: a task of 2 stars stands as -2. Name and price are
    // read while the task is still the current one.
    diary_.begin("task " + tasks->current()->name, 0, -tasks->current()->stars);
    EXPECT_TRUE(tasks->doIt());
}

void Session::hurryBuilding() {
    constexpr int price = 20;
    auto thing = game_.island.tasks()->thing();
    if (!isIslandFree() || !thing || !thing->canBeRushed() || game_.count("gold") < price) return;
    // The first text is empty because a hurried building leaves nothing that could be found by
    // name later; only the 20 gold less can be checked.
    diary_.begin("", -price, 0);
    EXPECT_TRUE(game_.island.field()->buyRushing(thing->name, price));
}

void Session::buyLook() {
    if (!isIslandFree() || game_.island.tasks()->isPaid()) return; // its own choice may be due
    for (auto& [name, object] : game_.island.field()->objects()) {
        auto thing = object.as<IsoStaticObject>();
        if (!thing || thing->isBuilding() || !thing->currentStateSilent()->isSelectableByPlayer) continue;
        std::vector<StateOfISO*> looks;
        for (auto& state : thing->stateList())
            if (state.isSelectableByPlayer) looks.push_back(&state);
        // One look is tried for each thing. If it is already bought or costs too much, the search
        // goes on with the next thing, not with another look of the same one.
        int option = random_.range(0, int(looks.size()));
        const StateOfISO& look = *looks[size_t(option)];
        if (look.alreadyBought || look.cost > game_.count("gold")) continue;
        // Name and price are copied before the choice is opened, as both are needed after it. The
        // entry waits until the choice is really open; otherwise the books would show a price
        // nobody paid.
        std::string deed = "look " + name + " " + look.name;
        int price = look.cost;
        if (!game_.island.openChoice(name)) return;
        diary_.begin(deed, -price, 0);
        // The option counts the selectable looks only, not all states of the thing, so it must be
        // the index into the list built above.
        return game_.island.acceptLook(option);
    }
}

void Session::buyTools() {
    auto shop = SceneNode::create("Shop")->add<InAppCurrencyProductController>();
    shop->updateProduct(PlayedGame::tool);
    // Price and amount are not read from the product, so they must be changed here whenever the
    // product changes, or the books no longer balance.
    constexpr int price = 90, amount = 3;
    if (!shop->canBuy()) return;
    diary_.begin("", -price, 0, amount);
    shop->tryPurchaseProduct();
    game_.engine.seconds(0.6); // it holds the screen until all is saved
}

void Session::useTool() {
    auto tools = PlayerWallet::of(PlayedGame::tool);
    if (tools->value() < 1) return;
    diary_.begin("", 0, 0, -1);
    PlayerWallet::apply(tools->createModificationsOnSkillUsing());
}

void Session::takeGift() {
    constexpr int amount = 2;
    // The gift can be had once, so later turns end here. That is also why giveOnce() has to
    // succeed below.
    if (PlayerWallet::wasGiven(PlayedGame::gift)) return;
    diary_.begin(PlayedGame::gift, 0, 0, amount);
    EXPECT_TRUE(PlayerWallet::giveOnce(PlayedGame::tool, amount, PlayedGame::gift));
}

// What came of it stands in the journal and in the store's own book, which PlayedGame compares.
void Session::buyPack() {
    // One is added because the upper bound is left out; without it the closed store would never
    // come up.
    ToyStore::mode = ToyStore::Mode(random_.range(0, int(ToyStore::Mode::closed) + 1));
    Buyer buyer;
    buyer.buy("gold_pack_" + std::to_string(random_.range(1, 7)));
    game_.engine.seconds(random_.range(0.f, 0.5f));
    // Three times in four the purchase is confirmed. The pauses of up to half a second on both
    // sides let the tap and the end of the turn fall at different moments of the purchase.
    Buyer::tap(random_.range(0, 4) ? "BuyNow" : "Cancel");
    game_.engine.seconds(random_.range(0.f, 0.5f));
}

void Session::begin(const ProductModel& product, const std::string& mark) {
    int gold = 0, tools = 0;
    // Parts of the same kind are added up: two of 10 gold become one entry of 20. A part without a
    // delta counts as 0, and kinds other than gold and the tool are passed over.
    for (auto& part : product.applicableModifications()) {
        int amount = int(part->change.delta.value_or(0));
        if (part->model_name_id == "gold") gold += amount;
        if (part->model_name_id == PlayedGame::tool) tools += amount;
    }
    diary_.begin("", gold, 0, tools, mark);
}

// For the next three the window is opened, and a press takes what is in it. They come to each player here, however few levels
// were won.
void Session::takeParcel() {
    auto bonuses = D::i<BonusManager>();
    if (!isIslandFree() || !bonuses) return;
    D::i<GameParameters>()->change("bonuses",
                                   JSONNode::parse(R"({"bonusModels": [{"type": "DailyBonus", "parameters":
        {"availableFromLevel": 0, "rewardGroups": [{"rewards": [["gold=30"], ["boostHammer=1"]]}]}}]})"));
    if (!bonuses->isReadyToTake("DailyBonus")) return;
    bonuses->openBonusPopup("DailyBonus");
    game_.engine.seconds(1);
    auto window = PopupManager::instance()->activePopup().as<DailyBonusPopup>();
    if (!window) return; // another progress has come, and the island opens anew
    // Reward and mark are looked up before the press, while consecutiveTimes() still points at the
    // reward on offer.
    auto& parcels = dynamic_cast<const DailyBonusModel&>(*bonuses->getBonusModel("DailyBonus")).userData();
    auto product = parcels.rewards().at(size_t(parcels.consecutiveTimes()));
    begin(*product, parcels.claim(*product).mark);
    window->onClaimClicked();
    game_.engine.seconds(3); // it tells of the next one
}

// As soon as it is there: however it closes, it pays. None if another progress has come, and the island opens anew.
template<typename Window> static Ref<Window> waitForWindow(TestGame& engine) {
    // Looks after each single frame, so the caller can make its entry before the window gets any
    // further. After 120 frames it gives up.
    for (int frames = 0; frames < 120; frames++) {
        engine.frames(1);
        if (auto window = Scenes::find<Window>()) return window;
    }
    return {};
}

void Session::takeBox() {
    D::i<GameParameters>()->change(
        "gifts", JSONNode::parse(R"({"cooldown": 28800, "rewards": ["gift_gold", "gift_gold"]})"));
    if (!isIslandFree() || !GiftsRedeemController::isReady()) return;
    Scenes::find<GiftsRedeemController>()->openGiftPopup();
    auto window = waitForWindow<GiftRewardPopup>(game_.engine);
    if (!window) return;
    diary_.begin("", 10, 0, 0, window->mark());
    game_.engine.seconds(2);
    // The window may have closed by itself in these two seconds. The entry stands either way.
    if (window) window->receiveReward();
    game_.engine.seconds(1);
}

void Session::takeRank() {
    auto ranks = D::i<ExperienceController>();
    if (!isIslandFree() || !ranks || ranks->currentLvl() == int(ranks->data().size())) return;
    // Adds just what is lacking: with 40 of 100 it is 60, and with 120 the max makes it 0 instead
    // of taking some away.
    ranks->addExperience(std::max(0, ranks->nearestProgress() - ranks->localCount()));
    ASSERT_TRUE(ranks->isLvlUpAvailable());
    // The list starts at 0 and the marks at 1. At level 2 the next rank is entry 2 and its mark is
    // "rank.3". Both are worked out before giveRewards(), which may move the level on.
    auto product = ranks->getProduct(ranks->data()[size_t(ranks->currentLvl())].productName);
    std::string mark = "rank." + Text::toText(ranks->currentLvl() + 1);
    ranks->giveRewards();
    auto window = waitForWindow<RewardPopupView>(game_.engine);
    if (!window) return;
    begin(*product, mark);
    game_.engine.seconds(1);
    if (window) window->closePopup();
    game_.engine.seconds(1);
}

void Session::watchFilm() {
    auto adverts = D::i<AdvertisementManager>();
    if (!isIslandFree() || !adverts || adverts->isShowing()) return;
    AdHistory::profile()->setShowAds(true);
    auto film = SceneNode::create("Film")->add<AdsProductController>();
    film->updateProduct("reward_ads_first");
    film->tryPurchaseProduct();
    game_.engine.seconds(9.5);
    auto window = Scenes::find<FilmWindow>();
    if (!window) return; // there is no network yet
    // Two times in three the film is seen to its end. It must still be running after 9.5 seconds,
    // since the 10 gold are entered only now, and the next two seconds must carry it past the end.
    // Closed early, it has no entry and may pay nothing.
    if (random_.range(0, 3)) {
        diary_.begin("", 10, 0);
        game_.engine.seconds(2);
    } else {
        window->close();
    }
}

// What came of it stands in the player's prefs, which the test compares with the box.
void Session::takeLetters() {
    auto box = D::i<SocialRequestController>();
    if (!box) return;
    auto letters = box->getIncomingByType("send_life");
    // Takes one to four letters. The min keeps resize() from adding empty ones: with 2 waiting and
    // 4 chosen it stays at 2.
    letters.resize(std::min(letters.size(), size_t(random_.range(1, 5))));
    // The same letters are handed in twice, like a double tap, and must bring their gold once.
    for (int taps = 0; taps < 2; taps++) box->deleteRequests(letters);
    // Up to 299 frames, or none at all, so the session may go on before the server has answered.
    for (int frames = random_.range(0, 300); frames > 0; frames--) game_.frameWithServer();
}

void Session::setClock() {
    constexpr int day = 24 * 3600;
    std::chrono::seconds step(random_.range(-2 * day, 2 * day));
    // The step starts from the game's present time, so steps add up: twice a day ahead is two days
    // ahead.
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + step);
}

}
