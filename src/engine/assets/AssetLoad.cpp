/*
 * Keeps the bundle and the path, not the asset: once the job is done, result() asks the bundle's
 * load() for the class that is wanted.
 */
#include "engine/assets/AssetLoad.h"

#include "engine/assets/Bundle.h"

namespace engine {

AssetLoad::AssetLoad(Ref<Bundle> bundle, std::string path, Job job)
    : bundle_(std::move(bundle)), path_(std::move(path)), job_(std::move(job)) {}

Ref<Object> AssetLoad::result(const Type& wanted) const {
    return bundle_ && done() ? bundle_->load(path_, wanted) : nullptr;
}

}
