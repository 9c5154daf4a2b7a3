#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

DESCRIBE(AdvertisementWatchCompleteAction) { d.base<Scriptlet>(); }

}
