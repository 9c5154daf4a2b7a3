// A list of names, each a button.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ButtonList : public Scriptlet {
public:
    Ref<SceneNode> item; // a Button with a Label in it, copied beside itself for each name

    using Caption = std::function<std::string(const std::string& name)>;
    void show(const std::vector<std::string>& names, Action<std::string> chosen, const Caption& caption = {});
    int count() const { return int(items_.size()); }

    void onCreate() override;
    static void describe(Describe<ButtonList>&);

private:
    std::vector<Ref<SceneNode>> items_;
};

}
