// The screen of the level editor, the scene "mapEditor". Board and text are two views of one LevelDraft: what changes in one is
// seen in the other.
#pragma once

#include "engine/ui/TextArea.h"
#include "tools/editor/BotVerdict.h"
#include "tools/editor/DrawnBoard.h"
#include "tools/editor/EditorDesk.h"
#include "tools/editor/EditorQuestion.h"
#include "tools/editor/Palette.h"

namespace game {

class MapEditor : public Scriptlet {
public:
    Ref<DrawnBoard> board;
    Ref<Palette> palette;
    Ref<TextArea> text;
    Ref<InputField> find;
    Ref<Label> findHint, number, title, ware, notice, wide, high;
    Ref<BotVerdict> hardness;
    Ref<SceneNode> tools; // buttons, named as the operations of use()
    Ref<Sprite> flat, flatOn;
    Ref<EditorQuestion> question;

    void choose(const std::string& ware) { palette->choose(ware); }
    void open(int level);

    // For the buttons.
    void leave();
    void openNext() { openNear(1); }
    void openPrevious() { openNear(-1); }
    void addLevel();
    void moveLevel();
    void undo();
    void redo();
    void save();
    void play();
    void use(const std::string& tool);   // Brush, Rectangle, Fill, Pick, Across, Up
    void resize(const std::string& how); // Narrower, Wider, Lower, Higher

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<MapEditor>&);

private:
    using Marks = std::map<size_t, TextArea::Mark>;

    bool isHeld() const { return question->isOpen() || desk_->isMoving(); } // what is there stays as it is
    void openNear(int way);
    void openAnew();
    void readKeys();
    void begin(IntVector2 place, bool takesOff);
    void move(IntVector2 place);
    void end();
    void type(const std::string& text);
    void onChange(const std::string& before); // the draft isn't as this any more
    void show();
    void showLevel(); // another one
    void showTools();
    void showNotes(); // which places the brush's kind of line names already
    void showErrors(Marks& marks);
    void explain(); // what is under the pointer, or else the brush
    void tell(const std::string& text, bool isWrong = false);
    void store();
    bool refusesErrors(const std::string& what);

    Ref<EditorDesk> desk_;
    std::string beforeStroke_, noted_; // the kind of line whose places are shown
    Marks painted_;
    double changedAt_ = 0, typedAt_ = 0,
           askedAt_ = 0; // by the real clock; the last one is 0 once it's answered
};

}
