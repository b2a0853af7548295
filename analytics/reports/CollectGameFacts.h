#pragma once

#include "analytics/vocabulary/GameFacts.h"

// Asks the services around the game for all that events tell of it. Before the start-up has come to a service, its
// facts are left out.
GameFacts CollectGameFacts();
