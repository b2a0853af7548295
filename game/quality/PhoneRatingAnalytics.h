#pragma once

// Tells the publisher how the game runs on which device: after each class, and whenever the device gets hot, cools down
// or begins to save power.
class PhoneRatingAnalytics {
public:
    void Start();
    void Stop();
    void SendPhoneRating();

    int qualityLevel = 0; // that the game runs with
};
