#pragma once

// Tells content about the component classes of consent, terms and offers.
void ListAnalyticsComponents();
