/*
 * Joins the pieces of a picture once all have appeared, and raises imageMerged when the last one
 * reports that it has merged. init() prepares the pieces, and their events drive the rest.
 */
#include "shop/special/SpecialOfferImage.h"

#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SpecialOfferImage) {
    d.base<Scriptlet>();
    d.field("imageFragments", &SpecialOfferImage::imageFragments);
    d.field("mergeSound", &SpecialOfferImage::mergeSound);
}
DESCRIBE(SpecialOfferImageVexelUI) { d.base<SpecialOfferImage>(); }

void SpecialOfferImage::init() {
    for (auto& fragment : imageFragments) {
        fragment->init();
        listen(fragment->fragmentAppeared, {this, &SpecialOfferImage::tryMergeFragments});
        listen(fragment->fragmentMerged, {this, &SpecialOfferImage::onFragmentMerged});
    }
    // Pieces bought earlier appear in their init() without an event, so a picture that is already
    // complete would never merge without this call.
    tryMergeFragments();
}

void SpecialOfferImage::tryMergeFragments() {
    if (!std::ranges::all_of(imageFragments, [](auto& fragment) { return fragment->isFragmentAppeared(); }))
        return;
    if (!mergeSound.empty()) AudioManager::instance()->soundController().play(mergeSound);
    for (auto& fragment : imageFragments) fragment->mergeFragment();
}

void SpecialOfferImage::onFragmentMerged() {
    // With three pieces the first two reports still find one unmerged, and the third raises the
    // event.
    if (std::ranges::all_of(imageFragments, [](auto& fragment) { return fragment->isFragmentMerged(); }))
        imageMerged.raise(this);
}

void SpecialOfferImage::onDestroy() {
    for (auto& fragment : imageFragments) {
        if (!fragment) continue;
    }
}

}
