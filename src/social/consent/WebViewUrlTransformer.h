// The address under which a document of the web is shown.
#pragma once

#include "core/game.h"

namespace game {

class WebViewUrlTransformer {
public:
    static std::string transformUrl(const std::string& url) { return url; }
};

}
