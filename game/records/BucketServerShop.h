#pragma once

#include "savedata/Bucket.h"

// What the player wears from the catalogue's shop. It stays on this device.
class BucketServerShop : public Bucket<BucketServerShop> {
public:
    static constexpr const char* BUCKET_KEY = "BUCKET_SERVER_SHOP";
    SAVED_DICTIONARY(std::string, std::string, EquippedItem, "equipped_item_") // client ids, by shop category
};
