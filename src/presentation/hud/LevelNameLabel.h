// Says which level is played: its name, unless a mode of the game gives it another one.
#pragma once

#include "engine/ui/Label.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class IIngameLvlNameFactory {
public:
    virtual ~IIngameLvlNameFactory() = default;
    virtual std::string getLvlName() = 0;
};

class LevelNameLabel : public Scriptlet {
public:
    // As players read it: "4", also for "buoys/4" of a live event.
    static std::string nameOf(const LvlModel& level);

    Ref<Label> levelLabel;

    void setup(const AbstractInGameCycleController& session); // once its level is loaded
    void setLvlFactory(IIngameLvlNameFactory& factory);
    const std::string& text() const { return name_; } // without the words around it

    static void describe(Describe<LevelNameLabel>&);

private:
    void show(const std::string& name);

    std::string name_;
};

}
