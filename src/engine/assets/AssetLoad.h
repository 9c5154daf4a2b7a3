// An asset on its way. Wait for it in a routine, or ask in later frames.
#pragma once

#include "engine/base/Job.h"
#include "engine/base/Type.h"

namespace engine {

class Bundle;

class AssetLoad {
public:
    AssetLoad() = default;
    AssetLoad(Ref<Bundle> bundle, std::string path, Job job);

    bool done() const { return !job_.keepWaiting(); }
    bool keepWaiting() const { return !done(); }

    // Absent until it's done, when there is no such asset, and when it is no T.
    template<class T = Object> Ref<T> result() const { return result(Type::of<T>()).template as<T>(); }

private:
    Ref<Object> result(const Type& wanted) const;

    Ref<Bundle> bundle_;
    std::string path_;
    Job job_;
};

}
