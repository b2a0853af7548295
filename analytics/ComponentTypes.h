#pragma once

// Tells content about the component classes of consent, terms and offers, and those of the rooms below.
void ListAnalyticsComponents();
