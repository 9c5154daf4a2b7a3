// A picture from the internet or from the content. It comes only from where PictureHosts allows; whoever shows it has something
// else to show until then, and when it can't be had.
#pragma once

#include "core/ports/IPictureDataSource.h"

namespace game {

class PictureDataSource : public IPictureDataSource, public std::enable_shared_from_this<PictureDataSource> {
public:
    explicit PictureDataSource(std::string imageUrl, bool preventPictureLoading = false,
                               PictureDataSize size = {})
        : dataSource_(std::move(imageUrl)), pictureSize_(size),
          preventPictureLoading_(preventPictureLoading) {}
    // One that may load at once; null for an empty address.
    static std::shared_ptr<PictureDataSource> of(const std::string& imageUrl) {
        return imageUrl.empty() ? nullptr : std::make_shared<PictureDataSource>(imageUrl);
    }

    Event<>& pictureLoaded() override { return pictureLoaded_; }
    Event<>& pictureLoadingFailed() override { return pictureLoadingFailed_; }

    bool preventPictureLoading() const override { return preventPictureLoading_; }
    void setPreventPictureLoading(bool prevent) override { preventPictureLoading_ = prevent; }
    bool isPictureLoaded() const override { return isPictureLoaded_; }
    const std::string& dataSource() const override { return dataSource_; }
    void setDataSource(const std::string& address) override { dataSource_ = address; }
    Ref<Sprite> pictureSprite() const override { return pictureSprite_; }
    PictureDataSize pictureSize() const override { return pictureSize_; } // of the picture, once it is there
    void setPictureSize(PictureDataSize size) override { pictureSize_ = size; }

    void load(const std::string& url = {}) override;
    void loadFromResources(const std::string& path) override;

private:
    void onLoaded(const Ref<Sprite>& sprite);

    Event<> pictureLoaded_, pictureLoadingFailed_;
    std::string dataSource_;
    Ref<Sprite> pictureSprite_;
    PictureDataSize pictureSize_;
    bool preventPictureLoading_, isPictureLoaded_ = false;
};

}
