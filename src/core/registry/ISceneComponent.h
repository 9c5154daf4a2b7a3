// Marks components that SceneComponentProvider doesn't look for: they register themselves.
#pragma once

namespace game {

class ISceneComponent {
public:
    virtual ~ISceneComponent() = default;
};

}
