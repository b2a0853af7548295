#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Routine.h"

// Asks the phone itself for a review of the game, where it has a question for that. Here it has none, and neither
// callback comes: see RatingsManager for the store's.
struct NativeReviewRequest {
    static Routine RequestReview(Callback<> /*failed*/, Callback<> /*showed*/) { co_await NextFrame(); }
};
