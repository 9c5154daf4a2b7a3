// Decides what a product grants: here simply its modifications.
#pragma once

#include "data/userdata/UDModification.h"

namespace game {

class ProductModificationsBehaviour {
public:
    virtual ~ProductModificationsBehaviour() = default;

    virtual UDModifications Modifications() const { return modifications_; }
    virtual void SetModifications(UDModifications modifications) {
        modifications_ = std::move(modifications);
    }

    // What granting the product applies now. Views that only show a product fall back on Modifications() while it
    // isn't available.
    virtual bool ApplicableModificationsAvailable() const { return true; }
    virtual UDModifications ApplicableModifications() const { return Modifications(); }

private:
    UDModifications modifications_;
};

}
