// The written ways of the camera, for cut-scenes.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "lobby/camera/CameraMoveAnimDescr.h"

namespace game {

class AnimationDescrKeeper : public SingletonAssetlet<AnimationDescrKeeper> {
public:
    std::vector<CameraMoveAnimDescr> animDescrs;

    const CameraMoveAnimDescr* getDescr(const std::string& name) const; // null, with an error: there is none
    void addDescr(CameraMoveAnimDescr descr);                           // in place of one of its name
    std::vector<std::string> getNamesList() const;
    static void describe(Describe<AnimationDescrKeeper>&);
};

}
