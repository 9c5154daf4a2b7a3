// The base of all that content holds besides blueprints: pictures, sounds, fonts, data.
//
// The engine owns each from its making on, also those made by code, and ends it when its bundle is unloaded or when
// no Ref points to it any more (Assets::unloadUnused). Main thread only.
#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Ref.h"

namespace engine {

class Type;

class Asset : public Object {
public:
    Asset();
    Asset(const Asset& other);
    Asset& operator=(const Asset&) = default;
    ~Asset() override;

    std::string name; // of the file, without folder and ending

    static const std::vector<Asset*>& all(); // in no order

    // For loading. The described fields are filled first; then come the bytes that were packed beside them, such as
    // pixels or samples, if there are any; then onLoaded().
    virtual void onBytes(Bytes) {}
    // What to give when another class is asked for under the same path, as a picture's texture; null: nothing.
    virtual Object* as(const Type&) { return nullptr; }

private:
    size_t place_;
};

}
