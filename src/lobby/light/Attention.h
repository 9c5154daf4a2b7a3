#pragma once

namespace game {

// Whether people talk or a popup is open, so that the island is only a background.
class Attention {
public:
    static bool isTaken();
};

}
