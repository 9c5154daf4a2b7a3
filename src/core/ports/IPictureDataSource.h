// A picture that comes from somewhere: not allowed to load yet, on its way, there, or failed.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Event.h"

namespace game {

struct PictureDataSize {
    int width = 64, height = 64; // pixels
};

class IPictureDataSource {
public:
    virtual ~IPictureDataSource() = default;
    virtual Event<>& pictureLoaded() = 0;
    virtual Event<>& pictureLoadingFailed() = 0;

    virtual bool preventPictureLoading() const = 0; // as long as this is yes, `load` does nothing
    virtual void setPreventPictureLoading(bool prevent) = 0;
    virtual bool isPictureLoaded() const = 0;
    virtual const std::string& dataSource() const = 0; // its address
    virtual void setDataSource(const std::string& address) = 0;
    virtual Ref<Sprite> pictureSprite() const = 0; // the last one that has arrived
    virtual PictureDataSize pictureSize() const = 0;
    virtual void setPictureSize(PictureDataSize size) = 0;

    virtual void load(const std::string& url = {}) = 0; // empty: from the present address
    virtual void loadFromResources(const std::string& path) = 0;
};

}
