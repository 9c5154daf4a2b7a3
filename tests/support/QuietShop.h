// No offer opens by itself, or has a button, until the game starts again.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "shop/offers/OfferPace.h"

namespace game {

inline void leaveOffersAlone() { ComponentProvider::registerComponent<OfferPace>(nullptr); }

}
