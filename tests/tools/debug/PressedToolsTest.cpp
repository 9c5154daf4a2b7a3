#include "core/log/DebugModel.h"
#include "core/ports/ILoadedBundles.h"
#include "core/ports/Toast.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tests/lobby/world/IslandTest.h"
#include "tools/debug/AbstractDebugToolProvider.h"
#include "tools/debug/ToolHand.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class PressedToolsTest : public IslandTest {
protected:
    void TearDown() override {
        IslandTest::TearDown();
        DebugModel::init(DebugModel::release);
    }

    static std::vector<Ref<AbstractDebugToolProvider>> tools(const std::string& tab) {
        auto panel = D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Panel", "Panel", "tools"});
        auto all = panel->allInChildren<AbstractDebugToolProvider>(Inactive::Include);
        std::erase_if(all, [&](auto& one) { return one->getToolCategory() != tab; });
        return all;
    }
    void waitForActs() {
        for (int frame = 0; frame < 6000 && ToolHand::isBusy(); ++frame) game->frames(1);
        EXPECT_FALSE(ToolHand::isBusy());
    }
};

}

// Each field holds nonsense, and each button is pressed.
TEST_F(PressedToolsTest, nonsenseBreaksNothing) {
    DebugModel::init(DebugModel::debug);
    for (auto tab : {"Story", "Island", "Live"})
        for (auto& provider : tools(tab)) {
            if (provider->node()->name == "People") continue; // whoever is taken away is missed elsewhere
            for (auto text : {"", "nonsense", "-1", "1000000000000"}) {
                errors.clear();
                auto tool = instantiate(provider->getToolBlueprint());
                game->frames(3);
                for (auto& field : tool->allInChildren<InputField>(Inactive::Include)) field->setText(text);
                for (auto& button : tool->allInChildren<Button>())
                    if (button) button->onClick.raise();
                waitForActs();
                destroy(tool);
                EXPECT_EQ(errors, std::vector<std::string>())
                    << provider->node()->name << " with \"" << text << '"';
            }
        }
    game->seconds(1);
    EXPECT_EQ(D::i<DelayedChanges>()->isLocked(), DialogueManager::isConversationActive());
    EXPECT_TRUE(field()->isInitialized());
}

}
