/*
 * Takes what follows the last dot: "ui.hd" gives "hd", "ui" an empty string.
 */
#include "core/ports/ILoadedBundles.h"

namespace game {

std::string ILoadedBundles::getVariantName(std::string_view bundleName) {
    size_t dot = bundleName.rfind('.');
    return std::string(dot == std::string_view::npos ? "" : bundleName.substr(dot + 1));
}

}
