/*
 * Collects flat shapes as triangles and hands them to a FlatRenderer in one go. A shape starts or
 * continues a call, then adds corners that already carry the current place and opacity, and
 * AddTriangle trims them at the current cuts. So Move, Turn, Scale, Fade and the clips affect only
 * what is added after them, until the Scope around them ends. Draw sends out everything collected
 * so far and empties the lists.
 */
#include "engine/drawing/FlatPainter.h"

#include "engine/drawing/FlatRenderer.h"
#include "engine/drawing/RoundCorners.h"
#include "engine/drawing/TextLayout.h"

#include <boost/container/static_vector.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/constants.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/packing.hpp>
#include <glm/gtx/spline.hpp>

#include <algorithm>

using glm::vec2;
using glm::vec3;
using glm::vec4;

namespace {

constexpr float Margin = 1.5f; // around each shape, for the smooth edge
constexpr float Whole = 1e9f; // as the width of a frame: fills it
constexpr vec4 FromMiddleLine(0, 0, 0, -1);
constexpr float MostThickening = Font::Field::Reach - 1.5f;
constexpr float Slant = 0.2f; // of <i>

// A triangle that may have lost corners.
using Piece = boost::container::static_vector<FlatVertex, 32>;

vec2 Across(vec2 way)
{
    return {-way.y, way.x};
}

// Positive on the side that stays and 0 on the line. A scaled place makes the normal longer or
// shorter than 1, so only the sign and ratios of this count, not the number itself.
float Before(const vec3& line, vec2 point)
{
    return glm::dot(vec2(line), point) - line.z;
}

FlatVertex Between(const FlatVertex& a, const FlatVertex& b, float share)
{
    return {glm::mix(a.position, b.position, share), glm::mix(a.local, b.local, share),
            glm::packUnorm4x8(glm::mix(glm::unpackUnorm4x8(a.colour), glm::unpackUnorm4x8(b.colour), share)), a.shape};
}

// What is left of a piece with many corners before a line.
Piece Part(const Piece& piece, const vec3& line)
{
    // A line adds at most one corner to a convex piece, so a triangle can meet 29 of them before
    // the room for 32 corners is full.
    Piece part;
    for (std::size_t i = 0; i < piece.size(); ++i) {
        const FlatVertex &a = piece[i], &b = piece[(i + 1) % piece.size()];
        const float before = Before(line, a.position), next = Before(line, b.position);
        if (before >= 0)
            part.push_back(a);
        // The side crosses the line here. With 3 at a and -1 at b, the new corner lies 3/4 of the
        // way to b. As the signs differ, the divisor can't be 0.
        if ((before < 0) != (next < 0))
            part.push_back(Between(a, b, before / (before - next)));
    }
    return part;
}

} // namespace

FlatPainter::FlatPainter()
    : m_letters(std::make_unique<LetterAtlas>())
{
}
FlatPainter::~FlatPainter() = default;

FlatPainter::Scope::Scope(FlatPainter& painter)
    : m_painter(painter)
    , m_cutCount(painter.m_cuts.size())
    , m_place(painter.m_place)
    , m_opacity(painter.m_opacity)
{
}

// Cuts are added at the end of the list, so shortening it takes back just those of this scope.
// Nested scopes must end innermost first.
FlatPainter::Scope::~Scope()
{
    m_painter.m_cuts.resize(m_cutCount);
    m_painter.m_place = m_place;
    m_painter.m_opacity = m_opacity;
}

// Multiplies the new step onto the right of the current place, so the latest step acts first on a
// point: after Move and then Turn, shapes turn around the moved origin.
void FlatPainter::Place(const glm::mat3x2& within)
{
    const vec2 x = m_place[0], y = m_place[1];
    m_place = {x * within[0].x + y * within[0].y, x * within[1].x + y * within[1].y,
               x * within[2].x + y * within[2].y + m_place[2]};
}

void FlatPainter::Move(vec2 by)
{
    Place({{1, 0}, {0, 1}, by});
}

void FlatPainter::Turn(float radians)
{
    const vec2 x(std::cos(radians), std::sin(radians));
    Place({x, Across(x), vec2(0)});
}

void FlatPainter::Scale(vec2 by)
{
    Place({{by.x, 0}, {0, by.y}, {0, 0}});
}

void FlatPainter::Fade(float opacity)
{
    m_opacity *= opacity;
}

// The line through a point; what is seen lies towards a direction from there.
glm::vec3 FlatPainter::LineThrough(vec2 point, vec2 along, vec2 towards) const
{
    // Both directions go through the current place, so a clip turns with the drawing, and later
    // moves leave it where it is. The flip keeps the seen side positive even if a scale mirrors
    // the drawing.
    const glm::mat2 turn(m_place);
    vec2 normal = Across(turn * along);
    if (glm::dot(normal, turn * towards) < 0)
        normal = -normal;
    return vec3(normal, glm::dot(normal, m_place * vec3(point, 1)));
}

void FlatPainter::Clip(vec2 min, vec2 max)
{
    m_cuts.push_back({LineThrough(min, {1, 0}, {0, 1})});
    m_cuts.push_back({LineThrough(min, {0, 1}, {1, 0})});
    m_cuts.push_back({LineThrough(max, {1, 0}, {0, -1})});
    m_cuts.push_back({LineThrough(max, {0, 1}, {-1, 0})});
}

// Angles run clockwise from straight up. Up to half a circle a point must pass both lines; beyond
// that, either is enough: from 0, three quarters are the right half together with the lower half.
// A negative share counts as 0, and a full one needs no cut.
void FlatPainter::ClipPie(vec2 center, float fromRadians, float share)
{
    if (share >= 1)
        return;
    const float toRadians = fromRadians + glm::two_pi<float>() * std::max(share, 0.0f);
    const vec2 from(std::sin(fromRadians), std::cos(fromRadians)), to(std::sin(toRadians), std::cos(toRadians));
    const vec3 start = LineThrough(center, from, -Across(from)), end = LineThrough(center, to, Across(to));
    if (share > 0.5f)
        m_cuts.push_back({start, end, true});
    else
        m_cuts.insert(m_cuts.end(), {{start}, {end}});
}

// The start index is copied from the last call first, so that the comparison looks only at the
// rest. Equal neighbours share a call; any change begins a new one, even back to an earlier kind,
// which keeps the order of the shapes.
void FlatPainter::StartCall(FlatCall call)
{
    if (!m_calls.empty()) {
        call.firstIndex = m_calls.back().firstIndex;
        if (call == m_calls.back())
            return;
    }
    call.firstIndex = static_cast<std::uint32_t>(m_indices.size());
    m_calls.push_back(call);
}

std::uint32_t FlatPainter::Add(vec2 point, const vec3& local, const Colour& colour, const vec4& shape)
{
    m_vertices.push_back({m_place * vec3(point, 1), local, glm::packUnorm4x8(colour.Faded(m_opacity).Vector()), shape});
    return static_cast<std::uint32_t>(m_vertices.size() - 1);
}

void FlatPainter::AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c)
{
    const auto isSeen = [&](const Cut& cut) {
        return !cut.isEither && Before(cut.line, m_vertices[a].position) >= 0
            && Before(cut.line, m_vertices[b].position) >= 0 && Before(cut.line, m_vertices[c].position) >= 0;
    };
    // The quick way: a triangle wholly on the seen side of every cut keeps its three corners. An
    // either-or cut always leads to the trimming below.
    if (std::ranges::all_of(m_cuts, isSeen)) {
        m_indices.insert(m_indices.end(), {a, b, c});
        return;
    }
    const auto add = [&](const Piece& piece) {
        const auto first = static_cast<std::uint32_t>(m_vertices.size());
        m_vertices.insert(m_vertices.end(), piece.begin(), piece.end());
        for (std::uint32_t i = 2; i < piece.size(); ++i)
            m_indices.insert(m_indices.end(), {first, first + i - 1, first + i});
    };
    // Each cut hands what is left to the next. An either-or cut goes two ways: the part before its
    // first line, and what lies behind that but before the other. The two don't overlap, so a
    // translucent shape isn't painted twice.
    const auto trim = [&](const auto& again, const Piece& piece, std::span<const Cut> cuts) -> void {
        if (cuts.empty() || piece.empty())
            return add(piece);
        const Cut& cut = cuts.front();
        again(again, Part(piece, cut.line), cuts.subspan(1));
        if (cut.isEither)
            again(again, Part(Part(piece, -cut.line), cut.otherLine), cuts.subspan(1));
    };
    trim(trim, {m_vertices[a], m_vertices[b], m_vertices[c]}, m_cuts);
}

// Corners go bottom left, bottom right, top left, top right. The lean shifts the bottom edge by
// its x and the top edge by its y, both sideways.
void FlatPainter::Quad(vec2 min, vec2 max, const vec3& localMin, const vec3& localMax, const Paint& paint,
                       const vec4& shape, vec2 lean)
{
    const std::uint32_t first = Add({min.x + lean.x, min.y}, localMin, paint.bottom, shape);
    Add({max.x + lean.x, min.y}, {localMax.x, localMin.y, localMin.z}, paint.bottom, shape);
    Add({min.x + lean.y, max.y}, {localMin.x, localMax.y, localMin.z}, paint.top, shape);
    Add({max.x + lean.y, max.y}, localMax, paint.top, shape);
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 1, first + 3);
}

float FlatPainter::SmoothMargin() const
{
    return Margin / std::sqrt(std::abs(glm::determinant(glm::mat2(m_place))) + 1e-9f);
}

void FlatPainter::Box(vec2 center, vec2 size, float corner, const Paint& paint, float soft)
{
    Frame(center, size, corner, Whole, paint, soft);
}

void FlatPainter::Frame(vec2 center, vec2 size, float corner, float width, const Paint& paint, float soft)
{
    const vec2 half = size / 2.0f;
    // At most half of the shorter side: a corner of 30 on a box of 80 by 40 becomes 20, which
    // rounds its ends fully.
    const float round = std::min({corner, half.x, half.y});
    const vec2 wide = half + soft + SmoothMargin();
    StartCall({FlatCall::Shapes});
    Quad(center - wide, center + wide, vec3(-wide, width), vec3(wide, width), paint, {half - round, round, soft});
}

void FlatPainter::Disc(vec2 center, float radius, const Paint& paint)
{
    Box(center, vec2(radius * 2), radius, paint);
}

void FlatPainter::Polygon(std::span<const vec2> corners, float round, const Paint& paint)
{
    constexpr int StepsInCorner = 5;
    static std::vector<vec2> s_outline;
    s_outline.clear();
    RoundCorners(corners, round, StepsInCorner, s_outline);
    vec2 middle(0), low(corners[0]), high(corners[0]);
    for (const vec2 corner : corners) {
        middle += corner / static_cast<float>(corners.size());
        low = glm::min(low, corner);
        high = glm::max(high, corner);
    }
    StartCall({FlatCall::Shapes});
    // One triangle a side: the distance to a straight line changes evenly over it, also beyond the line, where the
    // smooth edge needs some room.
    const float margin = SmoothMargin();
    for (std::size_t i = 0; i < s_outline.size(); ++i) {
        const vec2 a = s_outline[i], b = s_outline[(i + 1) % s_outline.size()];
        if (a == b)
            continue;
        vec2 inwards = glm::normalize(Across(b - a));
        // The middle decides the sign, not the order of the corners, so they may run either way
        // around. Each side must face the middle.
        if (glm::dot(inwards, middle - a) < 0)
            inwards = -inwards;
        const auto add = [&](vec2 point) {
            const float height = glm::clamp((point.y - low.y) / (high.y - low.y), 0.0f, 1.0f);
            return Add(point, {0, 0, glm::dot(inwards, point - a)}, paint.bottom.Mixed(paint.top, height),
                       FromMiddleLine);
        };
        const std::uint32_t first = add(middle);
        add(a + glm::normalize(a - middle) * margin);
        add(b + glm::normalize(b - middle) * margin);
        AddTriangle(first, first + 1, first + 2);
    }
}

void FlatPainter::Star(vec2 center, float radius, const Paint& paint)
{
    std::array<vec2, 10> corners;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const float angle = static_cast<float>(i) * glm::pi<float>() / 5;
        corners[i] = center + radius * (i % 2 ? 0.6f : 1.12f) * vec2(std::sin(angle), std::cos(angle));
    }
    Polygon(corners, radius * 0.3f, paint);
}

// Lays a smooth curve through the points, width included, with 16 steps between neighbours: 3
// points give 33. At the ends, the end point stands in for the missing neighbour. At least one
// point is needed, and the points must not lie in the line itself, which is cleared first.
void FlatPainter::LayBrushLine(std::span<const vec3> points, std::vector<vec3>& line)
{
    line.clear();
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
        const vec3 &from = points[i], &to = points[i + 1];
        const vec3& before = i > 0 ? points[i - 1] : from;
        const vec3& after = i + 2 < points.size() ? points[i + 2] : to;
        constexpr int Steps = 16;
        for (int step = 0; step < Steps; ++step)
            line.push_back(glm::catmullRom(before, from, to, after, static_cast<float>(step) / Steps));
    }
    line.push_back(points.back());
}

void FlatPainter::Stroke(std::span<const vec3> points, const Colour& colour)
{
    StartCall({FlatCall::Shapes});
    static std::vector<vec3> s_line;
    LayBrushLine(points, s_line);

    const float margin = SmoothMargin();
    const auto add = [&](const vec3& at, vec2 way, vec2 local) { // local: aside and ahead
        const float radius = at.z / 2, wide = radius + margin;
        return Add(vec2(at) + (Across(way) * local.x + way * local.y) * wide, {local * wide, radius}, colour,
                   FromMiddleLine);
    };
    const auto addRoundEnd = [&](const vec3& at, vec2 way) {
        const std::uint32_t first = add(at, way, {-1, 0});
        add(at, way, {1, 0});
        add(at, way, {-1, 1});
        add(at, way, {1, 1});
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 1, first + 3);
    };
    vec2 way(1, 0);
    for (std::size_t i = 0; i < s_line.size(); ++i) {
        // The direction comes from both neighbours, so the band bends evenly. Where they coincide
        // the last direction stays, and (1, 0) serves a stroke of a single point.
        const vec2 step = vec2(s_line[std::min(i + 1, s_line.size() - 1)]) - vec2(s_line[i > 0 ? i - 1 : 0]);
        if (step != vec2(0))
            way = glm::normalize(step);
        if (i == 0)
            addRoundEnd(s_line[i], -way);
        const std::uint32_t right = add(s_line[i], way, {-1, 0});
        add(s_line[i], way, {1, 0});
        if (i > 0) {
            AddTriangle(right - 2, right - 1, right);
            AddTriangle(right, right - 1, right + 1);
        }
    }
    addRoundEnd(s_line.back(), way);
}

void FlatPainter::Image(const Texture& texture, vec2 center, vec2 size, const Colour& tint, vec2 partMin, vec2 partMax)
{
    // The call keeps only a pointer, so the texture must live until Draw or Forget.
    StartCall({FlatCall::Pictures, &texture});
    Quad(center - size / 2.0f, center + size / 2.0f, vec3(partMin, 0), vec3(partMax, 0), tint, vec4(0));
}

void FlatPainter::Text(const TextLayout& text, vec2 point, const Colour& tint)
{
    const TextStyle& style = text.Style();
    // Whole layers from the back to the front: drop, edge, letters. So no letter's edge covers its
    // neighbour. Without an outline there is no drop either.
    if (style.outline > 0) {
        const Colour edge = style.outlineColour.Faded(tint.a);
        if (style.drop > 0)
            Letters(text, point - vec2(0, style.drop), tint, style.outline, edge.Mixed(Ink.Faded(edge.a), 0.35f));
        Letters(text, point, tint, style.outline, edge);
    }
    Letters(text, point, tint, 0, {});
}

void FlatPainter::Letters(const TextLayout& text, vec2 point, const Colour& tint, float outline,
                          const Colour& outlineColour)
{
    const auto colourOf = [&](const TextLayout::Look& look) {
        return outline > 0 ? outlineColour : look.colour.Tinted(tint);
    };
    for (const TextLayout::Underline& line : text.Underlines()) {
        const TextLayout::Look& look = text.Looks()[line.look];
        // At size 40, weight 0 and no outline the line is 2.4 thick and lies 5.2 below its
        // position. Its corner is the full thickness, which Frame cuts down to half, so the ends
        // are round.
        const vec2 size(line.length + outline * 2, look.size * (0.06f + look.weight) + outline * 2);
        Box(point + line.position + vec2(line.length / 2, -0.13f * look.size), size, size.y, colourOf(look));
    }
    for (const TextLayout::Letter& letter : text.Letters()) {
        const TextLayout::Look& look = text.Looks()[letter.look];
        const vec2 start = point + letter.position;
        if (look.font->IsColoured()) {
            Sticker& sticker = m_letters->FindSticker(*look.font, letter.shape);
            if (outline > 0 || sticker.letter.picture.IsEmpty())
                continue;
            const vec2 topLeft = start + sticker.letter.corner * look.size, size = sticker.letter.size * look.size;
            StartCall({FlatCall::Pictures, nullptr, &sticker});
            Quad(topLeft - vec2(0, size.y), topLeft + vec2(size.x, 0), vec3(0), vec3(1, 1, 0), Colour(1, 1, 1, tint.a),
                 vec4(0));
            continue;
        }
        const LetterAtlas::Place& place = m_letters->Find(*look.font, letter.shape);
        if (place.size.x == 0)
            continue;
        StartCall({FlatCall::Letters});
        const float scale = look.size / Font::Field::LetterSize;
        // Half a point less on each side, to keep out of the neighbours.
        const vec2 low = vec2(place.corner.x, place.corner.y - place.size.y) + 0.5f, high = low + place.size - 1.0f;
        // Rows in the atlas run downwards from the letter's top while drawing runs upwards, so the
        // bottom takes the larger y.
        const vec2 textureLow = place.position + vec2(0.5f, place.size.y - 0.5f);
        const vec2 textureHigh = place.position + vec2(place.size.x - 0.5f, 0.5f);
        // Counted in units of the field, so an outline of 2 at a scale of 0.5 adds 4. The cap
        // stays 1.5 below the field's reach.
        const float thicker = std::min(look.weight * Font::Field::LetterSize + outline / scale, MostThickening);
        // The slant leaves the baseline alone: a letter from 10 below it to 40 above moves 2 to
        // the left at the bottom and 8 to the right at the top.
        Quad(start + low * scale, start + high * scale, vec3(textureLow, thicker), vec3(textureHigh, thicker),
             colourOf(look), vec4(0), look.isSlanted ? Slant * scale * vec2(low.y, high.y) : vec2(0));
    }
}

void FlatPainter::Draw(vec2 size)
{
    Draw(glm::ortho(0.0f, size.x, 0.0f, size.y));
}

void FlatPainter::Draw(const glm::mat4& toClipSpace)
{
    if (!m_renderer)
        m_renderer = std::make_unique<FlatRenderer>();
    m_renderer->Draw(toClipSpace, m_vertices, m_indices, m_calls, m_letters->Update());
    Forget();
}

// Place, opacity and cuts stay, as they belong to the scopes that are still open.
void FlatPainter::Forget()
{
    m_vertices.clear();
    m_indices.clear();
    m_calls.clear();
}
