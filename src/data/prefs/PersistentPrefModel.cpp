#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(PersistentPrefModel) {
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(GEModelAttribute, "persistentPref")
        .tag(ServerModelType, "PersistentPrefs");
}
DESCRIBE(PersistentPrefUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(GEUserDataSection, "PersistentPrefsUD");
}

}
