// Further ways to come by a bubble; UIBlobFactory makes most of them.
#pragma once

#include "level/bubbles/BlobFactory.h"
#include "ui/bundles/AssetReference.h"

namespace game {

// One that stands in the scene, switched off, and serves again and again.
class FakeBlobFactory : public BlobFactory {
public:
    Ref<Blob> blob;

    Ref<Blob> createBlob() override;
    static void describe(Describe<FakeBlobFactory>&);

private:
    void onDestroyed(const Ref<Blob>& over);
};

// The same for one that comes from a template when the scene starts.
class OneInstanceBlobFactory : public FakeBlobFactory {
public:
    std::string resourceName; // below blobs/materials
    Ref<SceneNode> blobParent;

    void onStart() override;
    static void describe(Describe<OneInstanceBlobFactory>&);
};

// From a template of a bundle, on the sheet of the popups unless it is told another place.
class UIAssetRefBlobFactory : public BlobFactory {
public:
    AssetReference blobRef;
    Ref<SceneNode> blobParent;

    Ref<Blob> createBlob() override;
    static void describe(Describe<UIAssetRefBlobFactory>&);
};

// From a template, at the root of the scene.
class VexelBlobFactory : public BlobFactory {
public:
    Ref<Blob> blobBlueprint;

    Ref<Blob> createBlob() override;
    static void describe(Describe<VexelBlobFactory>&);
};

// Another one for each language; the first one for languages that aren't listed.
class LocalizedFakeBlobFactory : public BlobFactory {
public:
    std::vector<Ref<BlobFactory>> factories;
    std::vector<std::string> languages; // in the same order

    Ref<Blob> createBlob() override;
    static void describe(Describe<LocalizedFakeBlobFactory>&);
};

}
