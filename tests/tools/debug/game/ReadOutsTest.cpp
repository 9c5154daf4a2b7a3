/*
 * Runs the debug read-outs for a few frames and compares what their widgets say under the debug
 * and the release profile. Each tool is built on its own node with one widget, and a node that has
 * vanished reads as "gone". The second test presses the safe area viewer twice and looks at which
 * pictures remain. The profile is one state for the whole process, so the fixture puts it back to
 * release at the end.
 */
#include "core/log/DebugModel.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"
#include "tools/debug/game/DebugToolBuildInfo.h"
#include "tools/debug/game/DebugToolDeviceId.h"
#include "tools/debug/game/DebugToolSafeAreaViewer.h"
#include "tools/spare/DebugARTVersionView.h"
#include "tools/spare/DebugBuildNameInfo.h"
#include "tools/spare/DebugDeviceIDViewer.h"
#include "tools/spare/FreeSpaceView.h"
#include "tools/spare/PerformanceParrotsView.h"
#include "ui/view/SafeArea.h"

namespace game {

class ReadOutsTest : public testing::Test {
protected:
    ~ReadOutsTest() override { DebugModel::init(DebugModel::release); }

    // What a tool shows after some frames; "gone" when it has taken its node away.
    template<class Tool, class Widget> std::string shown(Ref<Widget> Tool::*place) {
        auto node = SceneNode::create("Tool");
        auto widget = SceneNode::create("Widget")->add<Widget>();
        // The node sleeps until the widget is in its field, so whatever the tool does on waking
        // finds it there.
        node->setActive(false);
        node->add<Tool>().get()->*place = widget;
        node->setActive(true);
        engine.frames(3);
        if (!node) return "gone";
        if constexpr (std::same_as<Widget, Label>)
            return widget->text;
        else
            return widget->text();
    }

    TestGame engine{TestGame::withContent()};
};

TEST_F(ReadOutsTest, tellDevelopersAloneWhatAReportNeeds) {
    CustomBuildSettings::instance()->buildIdentifier = "build 7";
    for (auto profile : {DebugModel::debug, DebugModel::release}) {
        DebugModel::init(profile);
        bool isSeen = profile == DebugModel::debug;
        auto expected = [&](const std::string& text) { return isSeen ? text : "gone"; };
        EXPECT_EQ(shown(&DebugToolBuildInfo::deviceIdLabel), expected("build 7"));
        EXPECT_EQ(shown(&DebugBuildNameInfo::labelBuildInfo), expected("build 7"));
        EXPECT_EQ(shown(&DebugToolDeviceId::deviceIdLabel), expected(DeviceIDHelper::get()));
        // No expected() here: this one shows its text in release too.
        EXPECT_EQ(shown(&DebugDeviceIDViewer::deviceIdLabel), "Device ID: " + DeviceIDHelper::get());
        // The amount of free space varies, so only the start is compared. In release that makes
        // "gon" on both sides, which is why expected is cut as well; "Perf" below has four letters
        // like "gone" and needs no cut.
        EXPECT_EQ(shown(&FreeSpaceView::label).substr(0, 3), expected("F: ").substr(0, 3));
        EXPECT_EQ(shown(&PerformanceParrotsView::label).substr(0, 4), expected("Perf"));
        std::string pictures = shown(&DebugARTVersionView::label);
        EXPECT_TRUE(isSeen ? pictures.find(" \nmemory: ") != pictures.npos : pictures == "gone") << pictures;
    }
}

TEST_F(ReadOutsTest, aSecondPressTakesOffTheTintsOfTheFirst) {
    DebugModel::init(DebugModel::debug);
    auto screen = SceneNode::create("Screen");
    screen->add<Canvas>();
    std::vector<Ref<SceneNode>> areas;
    for (int i = 0; i < 3; i++) {
        areas.push_back(SceneNode::create("Area", screen));
        areas.back()->add<UiRect>();
        areas.back()->add<SafeArea>();
    }
    // This picture was there before the tool, so the second press must leave it alone.
    auto own = areas[2]->add<Image>();
    auto tool = SceneNode::create("Tool")->add<DebugToolSafeAreaViewer>();
    tool->onButtonClick();
    EXPECT_TRUE(areas[0]->get<Image>() && areas[1]->get<Image>());
    // One tinted area dies between the presses, so the tool meets a reference to a node that is
    // gone.
    destroyNow(areas[1]);
    tool->onButtonClick();
    engine.frames(2);
    EXPECT_FALSE(areas[0]->get<Image>());
    EXPECT_TRUE(own);
}

}
