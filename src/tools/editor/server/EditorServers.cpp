/*
 * Gives the fields of a server's settings their names in an asset, so that EditorServers can hold
 * a whole server under `release`.
 */
#include "tools/editor/server/EditorServers.h"

#include "engine/base/Describe.h"

namespace game::editor {

DESCRIBE(ServerApiSettings) {
    using S = ServerApiSettings;
    d.field("url", &S::url);
    d.field("newUrl", &S::newUrl);
    d.field("login", &S::login);
    d.field("password", &S::password);
    d.field("newApiKey", &S::newApiKey);
}
DESCRIBE(EditorServers) {
    d.base<Assetlet>();
    d.field("release", &EditorServers::release);
}

}
