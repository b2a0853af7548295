/*
 * Does the arithmetic for ranges, angles, directions, distances and colours that the header
 * doesn't do inline. The functions keep no state of their own; MoveInCircle reads the frame time
 * and MakeRandomColour draws random numbers. Many build on each other: LimitMagnitude on
 * Direction, LookAt2D on AngleOnCircle. Input that has no sensible answer, such as a vector
 * without length or an empty list, gets a fixed result instead of an exception.
 */
#include "toolkit/MathHelper.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/scene/Time.h"

#include <glm/gtx/color_space.hpp>
#include <glm/vector_relational.hpp>

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

constexpr float Shortest = 0.00001f; // that still has a direction

} // namespace

float MathHelper::MapFloatClamped(float value, float inMin, float inMax, float outMin, float outMax)
{
    const float mapped = MapFloatUnclamped(value, inMin, inMax, outMin, outMax);
    return mapped < outMin ? outMin : std::min(mapped, outMax);
}

float MathHelper::KeyInterpolate(float key, float minKey, float maxKey, float minValue, float maxValue)
{
    // Equal keys would divide by zero below. Otherwise the share is clamped, not the value, so
    // falling ranges work too: key 15 between 20 and 10 is halfway.
    if (minKey == maxKey)
        return key > minKey ? maxValue : minValue;
    return glm::mix(minValue, maxValue, glm::clamp((key - minKey) / (maxKey - minKey), 0.0f, 1.0f));
}

std::int64_t MathHelper::ToLong(long double value)
{
    // 2 to the power of 63, one more than the largest 64-bit number. Casting a value outside the
    // range is undefined, so both ends are caught before the cast, and NaN before them because it
    // fails every comparison.
    constexpr long double TooLarge = 0x1p63L;
    if (std::isnan(value))
        return 0;
    if (value >= TooLarge)
        return std::numeric_limits<std::int64_t>::max();
    return value <= -TooLarge ? std::numeric_limits<std::int64_t>::min() : static_cast<std::int64_t>(value);
}

std::int64_t MathHelper::LongPower(std::int64_t a, std::uint64_t n)
{
    std::uint64_t power = 1;
    // Squares the base for each bit of n and multiplies in those whose bit is set: 3 to the 5th,
    // binary 101, is 3 * 81 = 243. The sum is unsigned because signed overflow is undefined. With
    // n = 0 the result is 1.
    for (auto square = static_cast<std::uint64_t>(a); n > 0; n >>= 1, square *= square)
        if (n & 1)
            power *= square;
    return static_cast<std::int64_t>(power);
}

float MathHelper::AngleBetween(const glm::vec2& from, const glm::vec2& to)
{
    const glm::vec2 way = to - from;
    if (glm::length(way) < 1e-15f)
        return 0;
    // The angle is taken in the upper half and gets its sign afterwards: a way of (-1, -1) gives
    // 135, then -135. A y of negative zero thus gives 180, not -180.
    const float angle = glm::degrees(glm::atan(glm::abs(way.y), way.x));
    return way.y < 0 ? -angle : angle;
}

glm::vec3 MathHelper::Direction(const glm::vec3& way)
{
    const float length = glm::length(way);
    // A NaN length fails this comparison as well and gives the zero vector.
    return length > Shortest ? way / length : glm::vec3(0);
}

glm::quat MathHelper::LookAt2D(const glm::vec2& from, const glm::vec2& target)
{
    // The angle is that of `from` seen from `target`. From (0, 0) to (0, 1) it is -90, and less 90
    // makes half a turn, so the object's lower side faces the target.
    return RotationFromEuler({0, 0, glm::degrees(AngleOnCircle(target, from)) - 90});
}

glm::vec3 MathHelper::MoveInCircle(const glm::vec2& center, float radius, float angleOnCircle, float angularVelocity,
                                   bool clockWise)
{
    // Only the position comes back. The caller has to advance its own angle by the same step, or
    // the next call starts from the old one.
    const float angle = angleOnCircle + (clockWise ? -angularVelocity : angularVelocity) * Time::Delta();
    return {center + radius * glm::vec2(glm::cos(angle), glm::sin(angle)), 0};
}

SceneObject* MathHelper::GetClosest(const glm::vec3& reference, std::span<SceneObject* const> objects,
                                    float maxDistance)
{
    SceneObject* closest = nullptr;
    for (SceneObject* const object : objects)
        if (const float distance = glm::distance(reference, object->WorldPosition()); distance < maxDistance) {
            // Each hit tightens the limit, and the strict comparison leaves ties to the earlier
            // object.
            maxDistance = distance;
            closest = object;
        }
    return closest;
}

glm::vec3 MathHelper::GetClosest(const glm::vec3& reference, std::span<const glm::vec3> points)
{
    const auto closest =
        std::ranges::min_element(points, {}, [&](const glm::vec3& point) { return glm::distance(reference, point); });
    return closest == points.end() ? glm::vec3(-std::numeric_limits<float>::infinity()) : *closest;
}

float MathHelper::NormalizeAngle(float eulerAngle)
{
    // fmod keeps the sign of its input: -450 leaves -90, which becomes 270.
    const float rest = std::fmod(eulerAngle, 360.0f);
    return rest < 0 ? rest + 360 : rest;
}

float MathHelper::ClampAngle(float angle, float min, float max)
{
    // Counts the whole turns between the angle and the limits. For -30 to 30, an angle of 300 is
    // one turn on, so the limits become 330 and 390 and the result is 330. Infinite limits give no
    // finite count and are used unshifted.
    const float turns = std::floor((angle - ((min + max) * 0.5f - 180)) / 360);
    const float shift = std::isfinite(turns) ? turns * 360 : 0;
    return angle < min + shift ? min + shift : std::min(angle, max + shift);
}

glm::quat MathHelper::RoundRotation2D(const glm::quat& rotation, float anglePrecision)
{
    // Written as a negation so that NaN is refused too.
    if (!(anglePrecision > 0)) {
        Log::Error("a rotation can't be rounded to steps of " + std::to_string(anglePrecision) + " degrees");
        return rotation;
    }
    const float angle = EulerFromRotation(rotation).z;
    const float low = std::floor(angle / anglePrecision) * anglePrecision;
    const float high = std::ceil(angle / anglePrecision) * anglePrecision;
    // Only the turn about z survives. A tie goes up: 22.5 in steps of 45 becomes 45.
    return RotationFromEuler({0, 0, std::abs(low - angle) < std::abs(high - angle) ? low : high});
}

glm::vec3 MathHelper::LimitMagnitude(const glm::vec3& v, float maxMagnitude)
{
    return glm::dot(v, v) <= maxMagnitude * maxMagnitude ? v : Direction(v) * maxMagnitude;
}

Colour MathHelper::MakeRandomColour()
{
    // The hue is in degrees, as glm::rgbColor expects, and ends at 288.
    const float hue = Random::Between(0.0f, 0.8f) * 360, saturation = Random::Between(0.5f, 0.8f);
    const glm::vec3 rgb = glm::rgbColor(glm::vec3(hue, saturation, Random::Between(0.8f, 1.0f)));
    return {rgb.r, rgb.g, rgb.b};
}

Colour MathHelper::HexToColor(const std::string& hexCode)
{
    return Colour::Parse("#" + hexCode).value_or(Colour());
}

std::string MathHelper::ColorToHex(const Colour& colour)
{
    // Clamping has to come before the mask below: 2.0 would become 510, which the mask cuts to 254
    // instead of 255.
    const glm::ivec4 bytes(glm::round(glm::clamp(colour.Vector(), 0.0f, 1.0f) * 255.0f));
    char text[9];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", bytes.r & 255, bytes.g & 255, bytes.b & 255, bytes.a & 255);
    return text;
}

bool MathHelper::AreColoursEqual(const Colour& colour1, const Colour& colour2, float tolerance)
{
    // Opacity counts too, and the comparison is strict, so the tolerance must be above 0.
    return glm::all(glm::lessThan(glm::abs(colour1.Vector() - colour2.Vector()), glm::vec4(tolerance)));
}
