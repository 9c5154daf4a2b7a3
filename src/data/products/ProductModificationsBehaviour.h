// Decides what a product grants: here simply its modifications.
#pragma once

#include "data/entities/UDModification.h"

namespace game {

class ProductModificationsBehaviour : public Described {
public:
    virtual UDModifications modifications() const { return modifications_; }
    virtual void setModifications(UDModifications modifications) {
        modifications_ = std::move(modifications);
    }

    // What granting the product applies now. Views that only show a product fall back on modifications() while it
    // isn't available.
    virtual bool applicableModificationsAvailable() const { return true; }
    virtual UDModifications applicableModifications() const { return modifications(); }

private:
    UDModifications modifications_;
};

}
