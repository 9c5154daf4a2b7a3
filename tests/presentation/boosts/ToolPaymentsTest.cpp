/*
 * Follows hammers and gold through strikes, purchases and an early exit. The wallet keeps what is
 * owned apart from a change that is still waiting, and a strike goes through both: the waiting
 * change comes at once, the payment when the work is done. The purchases run through the popup,
 * through a shop without one, and through a product on its own.
 */
#include "data/resources/BaseResourcesController.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "presentation/boosts/BoostButton.h"
#include "presentation/boosts/FMBoostShop.h"
#include "presentation/spare/BoostBlockView.h"
#include "presentation/spare/SimpleBoostShop.h"
#include "tests/presentation/boosts/HammerLevel.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

class ToolPaymentsTest : public HammerLevel {
protected:
    // The counts below start from this one; a test that needs an empty hand takes it away first.
    ToolPaymentsTest() { EXPECT_EQ(owned(), 1) << "the first one is free"; }

    void strike() {
        ASSERT_TRUE(boosts->activateBoost(hammer));
        auto& place = session->grid()->currentSector().allCellPositionList().front();
        place->onTouchEnter();
        session->gridInputController()->pointerReleased.raise(place);
    }
    int owned() { return PlayerWallet::of("boostHammer")->value(); }
    // During a strike one is owned and the waiting change is -1, so none is shown.
    int shown() { return owned() + PlayerWallet::of("boostHammer")->waitingChange; }
};

}

TEST_F(ToolPaymentsTest, aToolIsPaidOnceItsWorkIsDone) {
    strike();
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(owned(), 1) << "so that an accident now costs nothing";
    // The only hammer is still owned but already spoken for, so it cannot be taken up twice.
    EXPECT_FALSE(boosts->activateBoost(hammer));
    game.seconds(2);
    EXPECT_EQ(owned(), 0);
    EXPECT_EQ(shown(), 0);
}

TEST_F(ToolPaymentsTest, whoHasNoneLeftIsOfferedMoreAndHoldsOneAtOnce) {
    PlayerWallet::add("boostHammer", -1);
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    EXPECT_FALSE(boosts->activateBoost(hammer));
    game.seconds(0.6);
    auto popup = D::i<IPopupManager>()->activePopup();
    ASSERT_TRUE(popup);
    popup->node()->at("Panel/Buy")->get<Button>()->onClick.raise();
    game.seconds(1.5);
    // One purchase brings three hammers for 90 gold, which leaves 10 of the 100.
    EXPECT_EQ(owned(), 3);
    EXPECT_EQ(PlayerWallet::of("gold")->value(), 10);
    EXPECT_TRUE(hammer->isActive()) << "the next tap on the board strikes";
}

TEST_F(ToolPaymentsTest, aDoubleTapOnBuyDoesNotUseUpWhatWasBought) {
    PlayerWallet::add("boostHammer", -1);
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    EXPECT_FALSE(boosts->activateBoost(hammer));
    game.seconds(0.6);
    // Located once, while the popup is open; the later taps land on the same point whatever is
    // there by then. A strike among them would leave fewer than three hammers.
    Vec2 buy = InputScript::locate(*D::i<IPopupManager>()->activePopup()->node()->at("Panel/Buy"));
    for (int tap = 0; tap < 4; ++tap) {
        Input::simulate().tap(buy);
        game.seconds(0.15);
    }
    game.seconds(1.5);
    EXPECT_EQ(owned(), 3);
    EXPECT_TRUE(hammer->isActive());
}

TEST_F(ToolPaymentsTest, aShopWithoutPopupsSellsAtOnce) {
    PlayerWallet::add("boostHammer", -1);
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    // The popup shop has to be gone before the simple one takes its place, or both would be there
    // to answer.
    destroyNow(boosts->node()->get<FMBoostShop>());
    boosts->node()->add<SimpleBoostShop>()->init(boosts);
    // The first round pays 90 of the 100 gold. The second finds only 10, buys nothing and leaves
    // the hammer inactive.
    for (bool isRich : {true, false}) {
        boosts->activateBoost(hammer);
        game.seconds(0.5);
        EXPECT_EQ(hammer->isActive(), isRich);
        EXPECT_EQ(owned(), isRich ? 3 : 0);
        // Put down without a strike, so all three are still owned and the next line brings the
        // count to zero.
        hammer->deactivate();
        PlayerWallet::add("boostHammer", -owned());
    }
    EXPECT_EQ(PlayerWallet::of("gold")->value(), 10);
}

TEST_F(ToolPaymentsTest, aProductWhosePriceGivesSomethingIsNotSold) {
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    auto shop = SceneNode::create("Shop")->add<InAppCurrencyProductController>();
    shop->needsPrice = true;
    shop->updateProduct("boostHammer");
    // A reference into the product itself, so changing it changes what the shop asks; the copy
    // below keeps the real price.
    auto& price = shop->product()->inGameCurrencyModifications;
    const UDModifications honest = price;
    // One adds gold, one sets it to a higher amount and one changes nothing, so none of them takes
    // any.
    for (UDChange change : {UDChange{.delta = 500}, {.value = 900}, {.delta = 0}}) {
        price = {UDModification::createUDModification<ResourceModel>("gold", "count", change)};
        shop->tryPurchaseProduct();
    }
    price.clear();
    // With needsPrice set, an empty price must not make the product free.
    shop->tryPurchaseProduct();
    EXPECT_EQ(PlayerWallet::of("gold")->value(), 100);
    EXPECT_EQ(owned(), 1);
    price = honest;
    shop->tryPurchaseProduct();
    // The one owned and three bought. It shows that the refusals before came from the price and
    // not from a shop that never sells.
    EXPECT_EQ(owned(), 4);
}

TEST_F(ToolPaymentsTest, aBlockMayHoldAToolBack) {
    auto glove = boosts->boostFor("boostSwapElements");
    auto button = std::ranges::find(boosts->buttonMap, glove, &BoostSwitcher::Button::boost)->button;
    auto lock = button->get<BoostButton>()->locked;
    EXPECT_TRUE(lock->isActive());
    auto position = S::di<FMInGameCycleController>()->grid()->currentSector().allCellPositionList().front();
    auto node = instantiate(Assets::load<SceneNode>("board/BlockView"), position->node());
    // The loaded node brings its own view, which makes way for the one that ties the block to a
    // tool.
    destroyNow(node->get<BlockView>());
    auto view = node->add<BoostBlockView>();
    view->resourceName = glove->skillModelName;
    view->setModel(position->block());
    // Destroying the block that carries the tool's name is what takes the lock off its button.
    position->block()->destroySelf();
    game.frames(2);
    EXPECT_FALSE(lock->isActive());
    // An open tool must also be in the wallet, or activating it would only lead to the shop.
    PlayerWallet::add(glove->skillModelName, 1);
    game.seconds(2); // until the board rests
    EXPECT_TRUE(boosts->activateBoost(glove));
}

TEST_F(ToolPaymentsTest, whoLeavesInTheMiddleOfItPays) {
    strike();
    // No time passes after the strike, so the hammer is not paid for yet. The payment has to be
    // settled while the session is torn down, or leaving early would make the strike free.
    destroyNow(S::di<FMInGameCycleController>()->node());
    EXPECT_EQ(owned(), 0);
    EXPECT_EQ(shown(), 0);
}

}
