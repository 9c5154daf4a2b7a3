#pragma once

#include "core/game.h"

namespace game {

// The address under which a document of the web is shown.
class WebViewUrlTransformer {
public:
    static std::string transformUrl(const std::string& url) { return url; }
};

}
