#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>
#include <numeric>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

// The one source of chance for the whole program, so that a run with the same seed is the same run.
class Random {
public:
    static void Seed(std::uint64_t seed);

    static std::uint32_t Bits();
    // From first to last, both included.
    static int Between(int first, int last);
    static float Between(float first, float last);
    // An index below count; count must be positive.
    static int Index(int count) { return Between(0, count - 1); }
    static bool Chance(float share) { return Between(0.0f, 1.0f) < share; }

    // One element of a list. Where there is none to choose, an empty one comes back.
    template <std::ranges::range List> static auto Of(const List& list) -> std::ranges::range_value_t<List>
    {
        const auto count = static_cast<int>(std::ranges::size(list));
        if (count == 0)
            return {};
        return list[static_cast<std::size_t>(Index(count))];
    }

    // The same, but none that equals an excluded one: `Random::OfAllBut(takes, {lastTake})`.
    template <std::ranges::range List>
    static auto OfAllBut(const List& list, const std::vector<std::ranges::range_value_t<List>>& excluded)
    {
        std::ranges::range_value_t<List> chosen{};
        int allowed = 0;
        for (const auto& each : list)
            if (std::ranges::find(excluded, each) == excluded.end() && Index(++allowed) == 0)
                chosen = each;
        return chosen;
    }

    // One element, as likely as its share of all weights; one without a weight, or with 0, isn't chosen unless all are.
    template <std::ranges::range List>
    static auto Weighted(const List& list, const std::vector<float>& weights) -> std::ranges::range_value_t<List>
    {
        const std::size_t count = std::min<std::size_t>(std::ranges::size(list), weights.size());
        const auto counted = std::span(weights).first(count);
        float left = Between(0.0f, std::accumulate(counted.begin(), counted.end(), 0.0f));
        std::size_t chosen = 0;
        for (std::size_t i = 0; i < count && left >= 0; ++i)
            if (weights[i] > 0) {
                chosen = i;
                left -= weights[i];
            }
        return std::ranges::empty(list) ? std::ranges::range_value_t<List>() : list[chosen];
    }

    // Takes one entry out of a table, which must have some: its key and its value.
    template <class Table>
    static std::pair<typename Table::key_type, typename Table::mapped_type> TakeFrom(Table& table)
    {
        auto taken = table.extract(std::next(table.begin(), Index(static_cast<int>(table.size()))));
        return {std::move(taken.key()), std::move(taken.mapped())};
    }

    static void Shuffle(std::ranges::range auto& list)
    {
        for (auto left = static_cast<int>(std::ranges::size(list)); left > 1; --left)
            std::swap(list[static_cast<std::size_t>(left - 1)], list[static_cast<std::size_t>(Index(left))]);
    }
};
