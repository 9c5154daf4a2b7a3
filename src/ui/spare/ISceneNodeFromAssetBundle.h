// For a component of a template that wants to know when SceneNodeFromAssetBundle has made a copy of it.
#pragma once

namespace game {

class ISceneNodeFromAssetBundle {
public:
    virtual ~ISceneNodeFromAssetBundle() = default;
    virtual void init() = 0;
};

}
