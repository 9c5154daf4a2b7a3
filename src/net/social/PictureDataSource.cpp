/*
 * Fetches a sprite by address or from the content and tells the outcome by one of two events. Both
 * ways end in onLoaded(), which fills in the state before it raises anything.
 */
#include "net/social/PictureDataSource.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Workers.h"
#include "net/ImageLoader.h"
#include "net/PictureHosts.h"

namespace game {

void PictureDataSource::load(const std::string& url) {
    if (!url.empty()) dataSource_ = url;
    // Neither event follows from here.
    if (preventPictureLoading_ || dataSource_.empty()) return;
    if (PictureHosts::allow(dataSource_))
        return ComponentProvider::registerInSingleScope<ImageLoader>()->loadSpriteByUrl(
            dataSource_, {this, &PictureDataSource::onLoaded});
    DebugConsole::log("no picture comes from " + dataSource_.substr(0, 200), LogType::Warning);
    // A refused address is told through posted work, not within load() itself; the null sprite
    // makes it a failure.
    Workers::post({this, [this] { onLoaded({}); }});
}

void PictureDataSource::loadFromResources(const std::string& path) { onLoaded(Assets::load<Sprite>(path)); }

void PictureDataSource::onLoaded(const Ref<Sprite>& sprite) {
    isPictureLoaded_ = bool(sprite);
    // A failure keeps the earlier sprite and size, though isPictureLoaded_ is false by then.
    if (!sprite) return pictureLoadingFailed_.raise();
    pictureSprite_ = sprite;
    pictureSize_ = {int(sprite->rect.width), int(sprite->rect.height)};
    pictureLoaded_.raise();
}

}
