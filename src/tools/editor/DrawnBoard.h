// The board of a level that somebody draws, as the game shows it, with the numbers of columns and rows at its edge. It tells
// where the pointer presses, moves and lets go; the right button takes off.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/base/Event.h"
#include "engine/draw/DrawnText.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/IPointer.h"
#include "models/ingame/InGameModel.h"

namespace game {

class DrawnBoard : public Graphic, public virtual IPointer {
public:
    Ref<Sprite> frame, none, anyColour, falls, spawn, noSpawn, noMix;

    std::shared_ptr<InGameModel> board;
    std::vector<std::string> colours; // of blocks whose colour chance chooses; here their places do
    std::set<IntVector2> wrong;       // framed in red
    std::vector<IntVector2> mirrors;  // of the place under the pointer
    std::optional<std::pair<IntVector2, IntVector2>> area; // that the release will fill
    bool showsGenerators = false;
    std::map<IntVector2, std::string> notes; // places that a line names, in a frame, with a word

    Event<IntVector2, bool> onBegin; // the place, and whether it takes off
    Event<IntVector2> onMove;
    Event<> onEnd;

    std::optional<IntVector2> pointed() const { return pointed_; }
    Vec2 pointOf(IntVector2 place) const; // on the screen

    void onDown(const PointerEvent&) override;
    void onUp(const PointerEvent&) override;
    void onFrame() override;
    void onDisable() override { end(); }
    static void describe(Describe<DrawnBoard>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;

private:
    struct Look {
        float size = 1, angle = 0; // in degrees
        Colour colour{};
    };
    float cell() const;
    Vec2 corner() const; // the lower left of the board
    std::optional<IntVector2> placeAt(Vec2 screen) const;
    void begin(bool takesOff);
    void end();

    void chooseColours();
    void draw(Brush& brush, const Ref<Sprite>& sprite, Vec2 place, Look look) const;
    void drawPlace(Brush& brush, const CellPositionModel& position) const;
    void drawMarks(Brush& brush) const;
    void drawNumbers(Brush& brush);
    void drawNotes(Brush& brush);
    Ref<Camera> camera() const;

    std::optional<IntVector2> pointed_;
    bool isDrawing_ = false, takesOff_ = false, wasRight_ = false;
    std::map<IntVector2, std::string> chosen_; // colours
    std::shared_ptr<InGameModel> coloured_;    // for which they were chosen
    std::vector<DrawnText> numbers_, words_;
};

}
