#pragma once

// Tells content about the component classes of ads.
void ListAdsComponents();
