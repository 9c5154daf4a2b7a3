// Whether people talk or a popup is open, so that the island is only a background.
#pragma once

namespace game {

class Attention {
public:
    static bool isTaken();
};

}
