// The level editor from the command line: it opens with a level, paints and writes.
#include "app/startup/RuxaSimpleLoaderView.h"
#include "core/acts/Act.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "tools/editor/MapEditor.h"

namespace game {

namespace {

class EditAct : public Act {
public:
    EditAct()
        : Act("edit",
              "the level editor, with this level, its night board or one of a live event: 60, night/12, "
              "buoys/4",
              "--edit", When::Launching) {
        // The act's argument is read straight into level_, which begin() then hands to the desk.
        takes("level", level_);
    }
    void begin() override {
        // Comes first, as it throws when there is no such level: neither the scene nor `home` has
        // been touched by then.
        EditorDesk::choose(level_);
        Act::of({"debug"})->begin(); // the panel has tools for levels
        const std::string scene = "mapEditor";
        // Scene, path and `home` share one constant, so the name that the start looks for is the
        // one entered here.
        ScenesContainer::instance()->scenes.push_back(
            {scene, SceneType::Unknown, {.shortName = scene, .fullPath = scene, .assetBundleName = "tools"}});
        RuxaSimpleLoaderView::home = scene;
    }
    static void describe(Describe<EditAct>&);

private:
    std::string level_;
};

class PaintAct : public Act {
public:
    PaintAct() : Act("paint", "in the level editor: bv_box2, 'wall up' or another ware, on a place") {
        takes("ware", ware_);
        takes("place", place_);
    }
    // begin() uses the editor it finds without a check of its own, so this text has to hold it
    // back while there is no MapEditor.
    std::string obstacle() const override { return Scenes::find<MapEditor>() ? "" : "no level is edited"; }
    void begin() override {
        auto editor = Scenes::find<MapEditor>();
        editor->choose(ware_);
        // The ware is chosen first, then a simulated tap falls on the place, so painting takes the
        // way of a real finger. Coordinates are cut to whole numbers: 3.7 becomes 3.
        Input::simulate().tap(editor->board->pointOf({int(place_.x), int(place_.y)}));
    }
    int reaching() const override { return 2; }
    static void describe(Describe<PaintAct>&);

private:
    std::string ware_;
    Vec2 place_;
};

class WriteAct : public Act {
public:
    WriteAct() : Act("write", "so much text, where the caret is") { takes("text", text_); }
    void begin() override {
        // Goes in as an event of input with neither key nor point, not into a particular field.
        Input::add({.kind = InputEvent::Kind::Text, .finger = 0, .point = {}, .key = {}, .text = text_});
    }
    int reaching() const override { return 1; }
    static void describe(Describe<WriteAct>&);

private:
    std::string text_;
};

DESCRIBE(WriteAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(EditAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(PaintAct) { d.base<Act>().creates<Act>(); }

}

}
