// Shows the text of its key on the label beside it, and follows the language. Without a key the label's own text is it.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class UILocalize : public Scriptlet {
public:
    std::string key;

    void setValue(const std::string& text); // an empty one changes nothing

    void onStart() override;
    void onEnable() override;
    static void describe(Describe<UILocalize>&);

protected:
    virtual void onLocalize(); // there is a key

private:
    void localize();
    bool isStarted_ = false;
};

}
