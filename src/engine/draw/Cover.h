// A Drawable that may hide everything below it: then a camera leaves that out.
#pragma once

namespace engine {

class Cover {
public:
    virtual ~Cover() = default;
    virtual bool hidesAll() const = 0;
};

}
