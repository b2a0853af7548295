#pragma once

// How soft masses are drawn. To the eye a ball is a flat disc: lengths are those of its picture one metre away.

namespace SoftShaders {

inline constexpr float Nearest = 0.15f; // metres before the eye; what is nearer isn't seen

// What all stages know of a mass.
inline constexpr const char* Stuff = R"(
layout(std140, binding = 2) uniform Stuff {
    mat4 toView; // x right, y up, z ahead
    vec4 bounds; // of the mass
    vec4 colour, edgeColour;
    vec2 reach; // of the picture
    float spread; // how far a ball has a say, in its radii
    float least; // radius that can be seen
    float halfway; // distance of the middle of the mass
    float edge, gloss, mist;
};
)";

// The four corners around a ball or thread, turned to the eye or to the sun.
inline constexpr const char* Corners = R"(
layout(location = 0) in vec4 fromIn;
layout(location = 1) in vec4 toIn;

flat out vec4 from, to; // x, y, radius, distance
out vec2 at;

vec4 seen(vec4 ball)
{
#ifdef SUN
    vec4 place = toSun * vec4(ball.xyz, 1);
    return vec4(place.xy, ball.w * length(vec3(toSun[0].x, toSun[1].x, toSun[2].x)), place.z);
#else
    vec4 place = toView * vec4(ball.xyz, 1);
    return vec4(place.xy / place.z, max(ball.w / place.z, least), place.z);
#endif
}

void main()
{
    from = seen(fromIn);
    to = seen(toIn);
    vec2 way = to.xy - from.xy;
    float far = length(way);
    vec2 along = far > 1e-6 ? way / far : vec2(1, 0);
    bool isEnd = (gl_VertexID & 1) == 1;
    vec4 end = isEnd ? to : from;
    float width = max(from.z, to.z);
#if defined(GATHER) || defined(GAP)
    width *= spread;
#endif
    at = end.xy + (isEnd ? width : -width) * along
        + ((gl_VertexID & 2) == 2 ? width : -width) * vec2(-along.y, along.x);
#ifdef SUN
    float back = .04 * length(vec3(toSun[0].z, toSun[1].z, toSun[2].z)); // or each would shade its neighbours
    gl_Position = vec4(at, end.w + back, 1);
#else
    float away = end.w;
#ifdef CORE
    away += (2. + 6. * mist) * end.z * end.w; // so far behind it others still have a say
#endif
#ifdef GAP
    away -= .15; // nothing hangs before it either
#endif
    gl_Position = min(from.w, to.w) < NEAREST ? vec4(2, 2, 2, 1) : vec4(at / reach, away / 20. - 1., 1);
#endif
}
)";

// From the middle of the ball to this point, in radii.
inline constexpr const char* Lean = R"(
flat in vec4 from, to;
in vec2 at;

vec2 leaning(out vec4 middle)
{
    vec2 way = to.xy - from.xy;
    middle = mix(from, to, clamp(dot(at - from.xy, way) / max(dot(way, way), 1e-12), 0., 1.));
    return (at - middle.xy) / middle.z;
}
)";

inline constexpr const char* DiscFragment = R"(
void main()
{
    vec4 middle;
    vec2 lean = leaning(middle);
    if (dot(lean, lean) > 1.)
        discard;
}
)";

// Sums up what the balls say of the surface at a point, those near the middle of a ball the loudest.
inline constexpr const char* GatherFragment = R"(
out vec4 sum;
void main()
{
    vec4 middle;
    vec2 lean = leaning(middle);
    float square = dot(lean, lean);
    float say = max(1. - square / (spread * spread), 0.);
    float height = sqrt(max(1. - square, 0.)) * middle.z * middle.w;
    sum = vec4(lean * min(1., inversesqrt(max(square, 1e-6))), middle.w - height - halfway, 1) * say * say;
}
)";

// Takes away what they have said where a place is to stay free.
inline constexpr const char* GapFragment = R"(
out vec4 result;
void main()
{
    vec4 middle;
    result = vec4(0, 0, 0, 1. - smoothstep(1., spread, length(leaning(middle))));
}
)";

inline constexpr const char* LightVertex = R"(
out vec2 at;
void main()
{
    at = vec2((gl_VertexID & 1) == 1 ? bounds.z : bounds.x, (gl_VertexID & 2) == 2 ? bounds.w : bounds.y);
    gl_Position = vec4(at / reach, 0, 1);
}
)";

// First what is opaque, so that the room behind it need not be lit, and after the room the edges and what is clear.
inline constexpr const char* LightFragment = R"(
layout(binding = 1) uniform sampler2D sums;
uniform float isAfterRoom;
in vec2 at;
out vec4 result;

void main()
{
    vec4 sum = texture(sums, at / reach * .5 + .5);
    float soft = .5 * max(fwidth(sum.w), .01), least = edge - edge * mist - soft;
    float cover = colour.a * clamp((sum.w - least) / (edge + mist + soft - least), 0., 1.);
    if (cover < .004 || (cover < 1.) != (isAfterRoom > 0.))
        discard;
    vec2 lean = 1.2 * sum.xy / sum.w; // means are flatter
    lean *= min(1., inversesqrt(max(dot(lean, lean), 1e-6)));
    mat3 toWorld = transpose(mat3(toView));
    vec3 n = toWorld * vec3(lean, -sqrt(max(1. - dot(lean, lean), 0.)));
    vec3 world = eye.xyz + toWorld * vec3(at, 1) * (sum.z / sum.w + halfway);
    vec4 place = toClip * vec4(mix(world, eye.xyz, .04 / (sum.z / sum.w + halfway)), 1); // over locks and collars
    gl_FragDepth = place.z / place.w * .5 + .5;
    vec3 inSun = (toSun * vec4(world + n * .012, 1)).xyz * .5 + .5;
    inSun.z -= .0012 + mist; // dust shines through
    vec3 own = mix(edgeColour.rgb, colour.rgb, square(1. - dot(lean, lean)));
    result = vec4(shown(hazed(lit(own, gloss, n, world, inSun), sum.z / sum.w + halfway)), cover);
}
)";

} // namespace SoftShaders
