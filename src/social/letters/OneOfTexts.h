// One of the texts key1, key2, … by chance; empty without any.
#pragma once

#include "core/i18n/LocalizationHelper.h"
#include "engine/base/Random.h"

namespace game {

inline std::string oneOfTexts(const std::string& key) {
    auto texts = LocalizationHelper::getVariations(key);
    return texts.empty() ? "" : texts[size_t(Random::shared().range(0, int(texts.size())))];
}

}
