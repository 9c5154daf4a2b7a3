#pragma once

#include "data/entities/UDModification.h"

namespace game {

// Several rewards as one: gold that came in several parts is one sum.
UDModifications summedGoods(const UDModifications& parts);

}
