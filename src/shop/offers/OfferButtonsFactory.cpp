/*
 * Loads a button's blueprint from the folder and, in createButton(), puts a copy under the parent
 * and sets it up with the offer. Failures are logged and returned as null.
 */
#include "shop/offers/OfferButtonsFactory.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"

namespace game {

Ref<OfferButton> OfferButtonsFactory::loadButton(const std::string& name) const {
    std::string path = buttonsFolder_ + "/" + name;
    auto asset = Assets::load<SceneNode>(path);
    auto button = asset ? asset->get<OfferButton>() : nullptr;
    // Either the asset is absent or it has no OfferButton; the text tells which.
    if (!button)
        DebugConsole::log(
            (asset ? "Loaded blueprint doesn't have an OfferButton " : "Failed to load button ") + path,
            LogType::Error);
    return button;
}

Ref<OfferButton> OfferButtonsFactory::createButton(const std::shared_ptr<OfferModel>& offer,
                                                   const Ref<SceneNode>& parent) const {
    auto found = loadButton(offer->buttonName);
    if (!found) return nullptr;
    auto button = instantiate(found->node(), parent)->get<OfferButton>();
    button->setup(offer);
    return button;
}

}
