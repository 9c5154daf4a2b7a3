/*
 * Checks how portraits pick a picture for a mood, and how the packed characters move without
 * touching the rest of the game. The first two tests build small portraits by hand and look at
 * which picture a number leads to. The last two load the characters from the packed content, let
 * frames pass and then look at faces, hands and clipping. Each instantiated character is destroyed
 * at the end of its pass, so the next one starts alone.
 */
#include "dialogue/portraits/LivingPortrait.h"
#include "dialogue/spare/SimpleActorPortraitFactory.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(Portraits, showTheMoodOfTheTextOrTheFirstOne) {
    TestGame game;
    auto portrait = SceneNode::create("Captain")->add<PartActorPortraitFactory>();
    for (auto* mood : {"calm", "happy", "sad"}) {
        portrait->portraits.push_back(SceneNode::create(mood, portrait->node()));
        portrait->portraits.back()->setActive(false);
    }
    // No picture has been asked for and all three are inactive, so there is no current one.
    EXPECT_EQ(portrait->currentPortrait(), -1);
    portrait->disablePortrait();
    // Pictures count from 1 and the shown index from 0, so 3 leads to 2. Both 0 and 9 lie outside
    // the three pictures and fall back to the first, index 0.
    for (auto [picture, shown] : {std::pair(3, 2), {0, 0}, {2, 1}, {1, 0}, {9, 0}}) {
        portrait->setPortrait(picture);
        EXPECT_EQ(portrait->currentPortrait(), shown) << picture;
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(portrait->portraits[size_t(i)]->isActiveInTree(), i == shown) << picture;
    }
}

TEST(Portraits, ofSinglePicturesTakeTexturesAsWell) {
    TestGame game;
    auto texture = Texture::create(4, 6);
    auto sprite = Sprite::create(Texture::create(8, 8), {0, 0, 8, 8});
    auto portrait = SceneNode::create("Nora")->add<SimpleActorPortraitFactory>();
    portrait->setPortrait(1); // without any picture nothing happens
    portrait->actorPortrait = SceneNode::create("Picture")->add<SimpleActorPortrait>();
    portrait->actorPortrait->imgPortrait = portrait->actorPortrait->node()->add<Image>();
    portrait->portraits = {ImageAssetReference(texture), ImageAssetReference(sprite)};
    // There are two pictures, so 5 falls back to the first, which is a bare texture. The sprite
    // made around it is kept to compare with later.
    portrait->setPortrait(5);
    auto whole = portrait->actorPortrait->imgPortrait->sprite;
    EXPECT_EQ(whole->texture, texture);
    portrait->setPortrait(2);
    EXPECT_EQ(portrait->actorPortrait->imgPortrait->sprite, sprite);
    EXPECT_EQ(portrait->currentPortrait(), 1);
    portrait->setPortrait(1);
    // The same sprite object comes back, so the texture is not wrapped anew for each change.
    EXPECT_EQ(portrait->actorPortrait->imgPortrait->sprite, whole);
}

TEST(Portraits, liveWithoutChangingTheGame) {
    TestGame game(TestGame::withContent());
    // A copy of the generator, not a reference: at the end its next value must equal that of the
    // shared one, which fails if blinking or talking has drawn from the shared one.
    auto chance = Random::shared();
    for (auto* name : {"captain", "ilka", "panda", "nora"}) {
        SCOPED_TRACE(name);
        auto node = instantiate(Assets::load<SceneNode>("portraits/" + std::string(name)));
        auto portrait = node->get<PartActorPortraitFactory>();
        auto life = node->get<LivingPortrait>();
        // Looked up anew on each call, because the current picture changes with the mood.
        auto face = [&] {
            return node->inChildren<PartActorPortraitFactory>()
                ->portraits[size_t(portrait->currentPortrait())]
                ->get<PortraitPicture>();
        };
        // The names of all active hands are joined, so two hands up at once would give a text that
        // matches neither.
        auto hand = [&] {
            std::string shown;
            for (SceneNode* one : life->hands->children())
                if (one->isActive()) shown += one->name;
            return shown;
        };
        for (int mood = 1; mood <= 6; ++mood) {
            portrait->setPortrait(mood);
            game.seconds(0.5);
            EXPECT_TRUE(face()->picture && face()->mouths.size() == 3 && face()->eyes.size() == 3) << mood;
            EXPECT_FALSE(life->before->node()->isActive()) << "the old mood is gone";
            EXPECT_EQ(hand(), life->moodHands[size_t(mood - 1)]);
        }

        int blinks = 0;
        std::set<int> mouths;
        life->speak(true);
        for (int frame = 0; frame < 64 * 13; ++frame) {
            int before = face()->eyelids;
            game.frames(1);
            // Counts the step to 2 and not the frames spent there, so eyes that stay at 2 for
            // several frames are one blink. That is why the old value is read before the frame
            // runs.
            blinks += before != 2 && face()->eyelids == 2;
            mouths.insert(face()->mouth);
        }
        EXPECT_GE(blinks, 2);
        EXPECT_LE(blinks, 9);
        EXPECT_EQ(mouths.size(), 3);
        life->speak(false);
        game.frames(1);
        EXPECT_EQ(face()->mouth, 0);

        life->playGesture("waves");
        game.seconds(0.5);
        EXPECT_EQ(hand(), "waves");
        life->playGesture("");
        game.seconds(0.5);
        // The loop above ended with mood 6, whose hand has index 5; an empty gesture returns to
        // it.
        EXPECT_EQ(hand(), life->moodHands[5]);
        destroyNow(node);
    }
    EXPECT_EQ(Random::shared().value(), chance.value());
}

TEST(Portraits, areNeverSeenBelowThePanel) {
    TestGame game(TestGame::withContent());
    constexpr float panel = 220; // units from its edge, on which a portrait stands, to its lower one
    for (auto* name : {"captain", "ilka", "panda", "nora", "mum"}) {
        SCOPED_TRACE(name);
        auto node = instantiate(Assets::load<SceneNode>("portraits/" + std::string(name)));
        DrawState state;
        // Goes from the hands up to the root and lets each draw group on the way change one state,
        // which gathers the clip that applies to the hands.
        for (auto above = node->get<LivingPortrait>()->hands; above; above = above->parent())
            for (Scriptlet* part : above->parts())
                if (auto* group = componentAs<DrawGroup>(part)) group->change(state);
        ASSERT_TRUE(state.clip) << "a hand that is down hangs out";
        // The lower corner of the clip is brought out of its own place before it is compared. For
        // a node at y = 0 it has to lie above -220.
        EXPECT_GT(state.clip->place.point(state.clip->area.min()).y, node->position().y - panel);
        destroyNow(node);
    }
}

}
