#pragma once

#include "engine/core/Colour.h"
#include "engine/scene/SceneObject.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include <cstdint>
#include <limits>
#include <span>
#include <string>

// Small sums for things that move. The screen plane is x and y, the ground is x and z; what is 3D here speaks of the
// ground. AngleBetween, the rotations and the clamps are in degrees, all that has to do with circles is in radians.
struct MathHelper {
    template <class V> static V Abs(const V& v) { return glm::abs(v); }

    static float MapFloatUnclamped(float value, float inMin, float inMax, float outMin, float outMax)
    {
        return (value - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;
    }
    static float MapFloatClamped(float value, float inMin, float inMax, float outMin, float outMax);
    static float Remap(float value, float from1, float to1, float from2, float to2)
    {
        return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
    }
    // From the one value to the other while the key goes from its least to its most; a step if these are the same.
    static float KeyInterpolate(float key, float minKey, float maxKey, float minValue, float maxValue);
    // Cut to a whole number; the nearest that there is for what is too large for one, and 0 for what is no number.
    static std::int64_t ToLong(long double value);
    static std::int64_t LongPower(std::int64_t a, std::uint64_t n); // wraps around

    // From the first point to the second, counted from the x axis towards y, or z; from -180 to 180.
    static float AngleBetween(const glm::vec2& from, const glm::vec2& to);
    static float AngleBetween3D(const glm::vec3& from, const glm::vec3& to)
    {
        return AngleBetween({from.x, from.z}, {to.x, to.z});
    }
    static glm::vec3 DirectionTo(const glm::vec3& from, const glm::vec3& target) { return Direction(target - from); }
    static glm::vec3 Direction(const glm::vec3& way); // with length 1; none for what is too short to have one
    static glm::vec3 PerpendicularVector2D(const glm::vec2& vector, bool left = true)
    {
        return left ? glm::vec3(vector.y, -vector.x, 0) : glm::vec3(-vector.y, vector.x, 0);
    }
    static glm::vec3 RotateDirectionByAngle(const glm::vec3& direction, float angle)
    {
        return RotationFromEuler({0, 0, angle}) * direction;
    }
    static glm::quat LookAt2D(const glm::vec2& from, const glm::vec2& target);

    static float AngleOnCircle(const glm::vec2& center, const glm::vec2& point)
    {
        return glm::atan(point.y - center.y, point.x - center.x);
    }
    static float AngleOnCircle3D(const glm::vec3& center, const glm::vec3& point)
    {
        return AngleOnCircle({center.x, center.z}, {point.x, point.z});
    }
    // Where it is after this frame.
    static glm::vec3 MoveInCircle(const glm::vec2& center, float radius, float angleOnCircle, float angularVelocity,
                                  bool clockWise = false);
    static glm::vec3 PointOnCircle(const glm::vec2& center, float angle)
    {
        return {center.x + glm::cos(angle), center.y + glm::sin(angle), 0};
    }
    static glm::vec3 PointOnCircle3D(const glm::vec3& center, float angle)
    {
        return {center.x + glm::cos(angle), 0, center.z + glm::sin(angle)};
    }
    static glm::vec3 MoveInCircleByAngle3D(const glm::vec3& center, float startAngle, float angle)
    {
        return PointOnCircle3D(center, startAngle + angle);
    }
    // The direction alone: neither length nor height stay.
    static glm::vec3 RotateByAngle(const glm::vec3& vector, float angle)
    {
        return PointOnCircle3D({}, AngleOnCircle3D({}, vector) + angle);
    }

    // The first of those that are nearest, and nearer than that; null for none.
    static SceneObject* GetClosest(const glm::vec3& reference, std::span<SceneObject* const> objects,
                                   float maxDistance = std::numeric_limits<float>::infinity());
    static glm::vec3 GetClosest(const glm::vec3& reference, std::span<const glm::vec3> points); // -inf without any

    static float NormalizeAngle(float eulerAngle); // 0 to 360
    // The limits turn along with the angle: what is meant is the turn nearest to it.
    static float ClampAngle(float angle, float min, float max);
    static glm::quat RoundRotation2D(const glm::quat& rotation, float anglePrecision);
    static glm::vec3 LimitMagnitude(const glm::vec3& v, float maxMagnitude);

    static Colour MakeRandomColour(); // bright and friendly
    static Colour HexToColor(const std::string& hexCode); // "F2555A"; white for what is none
    static std::string ColorToHex(const Colour& colour); // with opacity
    static bool AreColoursEqual(const Colour& colour1, const Colour& colour2, float tolerance = 0.02f);
};
