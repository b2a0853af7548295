#pragma once

#include "engine/scene/Routine.h"
#include "platform/AppStore.h"

// Lets the store ask players who have played enough to rate the game, once for each install. Who has already gone along
// with an update is left alone.
class RatingsManager {
public:
    explicit RatingsManager(AppStore& store)
        : m_store(store)
    {
    }

    void TryShowRatingsPopUp();

private:
    Routine ShowReviewPopUp();

    AppStore& m_store;
};
