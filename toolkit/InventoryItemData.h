#pragma once

#include "engine/content/Resource.h"
#include "engine/drawing/Artwork.h"

#include <boost/describe/class.hpp>

#include <string>

// Something that the player can own.
struct InventoryItemData {
    std::string clientID; // under which it is known everywhere
    Resource<Artwork> displayImage;
    BOOST_DESCRIBE_CLASS(InventoryItemData, (), (clientID, displayImage), (), ())
};
