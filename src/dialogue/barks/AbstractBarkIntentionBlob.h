// A bubble with a sign over somebody's head: what they want.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class AbstractBarkIntentionBlob : public Scriptlet {
public:
    void show(const std::string& characterName, const std::string& iconName);
    virtual void hide() = 0; // and is gone once it has disappeared
    const std::string& iconName() const { return iconName_; }

    static void describe(Describe<AbstractBarkIntentionBlob>&);

protected:
    virtual void setupBlob() = 0;
    virtual void setupFollowTarget() {}
    const std::string& characterName() const { return characterName_; }

private:
    std::string iconName_, characterName_;
};

}
