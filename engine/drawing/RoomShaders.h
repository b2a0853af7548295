/*
 * Holds the GLSL text of the stages that draw shadows, spots, lit surfaces, outlines and the
 * smoothed screen. The strings are pieces to be joined: Frame declares the matrices and lights,
 * Place needs PART_ROOM defined and turns a vertex into a point of the world, and Light must come
 * before LightFragment, which calls lit, hazed and shown. Since turned() reads the rows that
 * place() has mixed, place() has to run first. The last pair needs none of these and makes one
 * triangle, larger than the screen, from gl_VertexID alone.
 */
#pragma once

// How a room is lit. Without a graphics card these lines are most of what a frame costs, so powers are multiplied out,
// and what is linear is worked out for each corner, not for each pixel.

namespace RoomShaders {

// What all stages know of the frame.
inline constexpr const char* Frame = R"(
layout(std140, binding = 0) uniform Frame {
    mat4 toClip, toSun;
    vec4 eye, sun, light, above, below, panes, haze;
};
)";

// Where a corner is: between the places that its two parts give it.
inline constexpr const char* Place = R"(
layout(location = 0) in vec3 positionIn;
layout(location = 1) in vec4 normalIn;
layout(location = 2) in vec4 colourIn;
layout(location = 3) in uint partsIn;
layout(location = 4) in vec2 onPictureIn;

layout(std140, binding = 1) uniform Parts { vec4 rows[3 * PART_ROOM]; };

vec4 row0, row1, row2;

vec3 place()
{
    int first = int(partsIn & 2047u) * 3, second = int(partsIn >> 11 & 2047u) * 3;
    float share = float(partsIn >> 22) / 1023.;
    row0 = mix(rows[first], rows[second], share);
    row1 = mix(rows[first + 1], rows[second + 1], share);
    row2 = mix(rows[first + 2], rows[second + 2], share);
    vec4 at = vec4(positionIn, 1);
    return vec3(dot(row0, at), dot(row1, at), dot(row2, at));
}

// Of a normal there.
vec3 turned(vec3 normal)
{
    // Normals of squashed and mirrored things need this form of the matrix.
    vec3 a = cross(row1.xyz, row2.xyz), b = cross(row2.xyz, row0.xyz), c = cross(row0.xyz, row1.xyz);
    return normalize(vec3(dot(a, normal), dot(b, normal), dot(c, normal))) * sign(dot(a, row0.xyz));
}
)";

// Goes through the same place() as the lit stages, so a shadow bends with the parts of its caster.
// What lies in -1..1 here is what LightVertex maps to 0..1 to look the shadow up.
inline constexpr const char* ShadowVertex = "void main() { gl_Position = toSun * vec4(place(), 1); }";
// Empty because the depth is written without it, and depth is what sunlight() compares with.
inline constexpr const char* ShadowFragment = "void main() { }";

// The soft spots under things.
inline constexpr const char* SpotVertex = R"(
out vec4 colour;
void main()
{
    colour = vec4(pow(colourIn.rgb, vec3(2. / 2.2)), colourIn.a);
    gl_Position = toClip * vec4(place(), 1);
}
)";
// The colour is already as the screen wants it: the vertex stage squares it to make it linear and
// takes the root of 2.2 in one power, so 0.5 becomes about 0.53. shown() must not be applied
// again.
inline constexpr const char* SpotFragment = "in vec4 colour; out vec4 result; void main() { result = colour; }";

// The point looked up in the shadows is moved .012 along the normal and .0012 nearer to the sun,
// or surfaces would speckle themselves with their own shadow. Nothing divides inSun by w, so toSun
// has to leave w at 1. PICTURE must be defined for both stages or for neither, as onPicture passes
// between them.
inline constexpr const char* LightVertex = R"(
out vec3 world, normal, inSun;
out vec4 colour;
out float gloss;
#ifdef PICTURE
out vec2 onPicture;
#endif

void main()
{
    world = place();
    normal = turned(normalIn.xyz);
    inSun = (toSun * vec4(world + normal * .012, 1)).xyz * .5 + .5;
    inSun.z -= .0012;
    colour = vec4(colourIn.rgb * colourIn.rgb, colourIn.a);
    gloss = normalIn.w;
#ifdef PICTURE
    onPicture = onPictureIn;
#endif
    gl_Position = toClip * vec4(world, 1);
}
)";

// What the light of the room makes of a surface. All colours are linear.
inline constexpr const char* Light = R"(
layout(binding = 0) uniform sampler2DShadow shadows;

#ifndef SOFTNESS
#define SOFTNESS 2
#endif

float sunlight(vec3 inSun)
{
    float share = 0.;
    for (int i = 0; i < SOFTNESS * SOFTNESS; ++i) {
        vec2 place = vec2(i % SOFTNESS, i / SOFTNESS) - float(SOFTNESS - 1) * .5;
        share += texture(shadows, inSun + vec3(place * panes.z, 0));
    }
    return share / float(SOFTNESS * SOFTNESS);
}

// Bright patches where the sun falls through the panes of windows.
float window(vec3 world)
{
    vec2 p = world.zy + sun.zy * ((panes.y - world.x) / sun.x);
    vec2 edge = smoothstep(.46, .40, abs(fract(vec2(p.x / 1.5, (p.y - .9) / .85)) - .5));
    return edge.x * edge.y * step(.9, p.y) * smoothstep(2.75, 2.6, p.y);
}

float square(float x) { return x * x; }

vec3 lit(vec3 albedo, float gloss, vec3 n, vec3 world, vec3 inSun)
{
    vec3 v = normalize(eye.xyz - world);
    float open = mix(smoothstep(-.15, .5, world.y), 1., smoothstep(.2, .7, n.y)); // darker towards the floor
    float direct = sunlight(inSun) * (1. + panes.x * window(world));
    vec3 wrap = vec3(.42, .3, .26); // the edge of the shade stays warm, as on skin
    vec3 shade = light.rgb * clamp((dot(n, sun.xyz) + wrap) / (1. + wrap), 0., 1.) * direct;
    vec3 around = mix(below.rgb, above.rgb, n.y * .5 + .5) * mix(vec3(.42, .30, .42), vec3(1), open);
    float facing = dot(n, v);
    float sharp = square(square(square(square(max(dot(n, normalize(sun.xyz + v)), 0.)))));
    float broad = square(square(max(dot(2. * facing * n - v, vec3(-.2797, .8393, .4663)), 0.)));
    float shine = gloss * (sharp * sharp * sharp * direct + .25 * broad * broad * broad);
    float edge = 1. - max(facing, 0.);
    float rim = edge * edge * edge * (.25 + .75 * max(n.y, 0.)) * .22 * open;
    vec3 c = albedo * (shade + around) + shine * .5 * vec3(1., .96, .88) + rim * vec3(.9, .95, 1.) * (albedo + .15);
    return c * .92 / (1. + .16 * c * c); // a soft shoulder
}

// What is far behind what matters grows pale.
vec3 hazed(vec3 c, float away) { return mix(c, vec3(1., .86, .7), haze.y * smoothstep(haze.x, 2. * haze.x, away)); }

// As the screen wants it.
vec3 shown(vec3 c)
{
    vec3 root = sqrt(c); // the power of 1 / 2.2, less than one step of 255 off
    return 1.0038 * root + .0711 * sqrt(root) - .0758 * c;
}
)";

// PAINT counts only together with PICTURE; its colours are already multiplied with their alpha,
// and both are mixed before the power of 2.2 makes them linear. A gloss below 0 skips the light
// but not the haze, for which 1 / gl_FragCoord.w gives back the w of clip space. GLASS takes no
// light and grows denser towards its edge: where the normal and the view have a dot product of .5,
// edge is .5 and the alpha is multiplied by .34.
inline constexpr const char* LightFragment = R"(
in vec3 world, normal, inSun;
in vec4 colour;
in float gloss;
out vec4 result;
#ifdef PICTURE
layout(binding = 1) uniform sampler2D picture;
in vec2 onPicture;
#endif
#ifdef PAINT
layout(binding = 2) uniform sampler2D paint;
#endif

void main()
{
    vec3 albedo = colour.rgb;
#ifdef PICTURE
    vec3 drawn = texture(picture, onPicture).rgb;
#ifdef PAINT
    vec4 over = texture(paint, onPicture);
    drawn = drawn * (1. - over.a) + over.rgb;
#endif
    albedo *= pow(drawn, vec3(2.2));
#endif
#ifdef GLASS
    float edge = 1. - abs(dot(normalize(normal), normalize(eye.xyz - world)));
    result = vec4(shown(albedo), colour.a * mix(.12, 1., edge * edge));
#else
    vec3 c = gloss < 0. ? albedo : lit(albedo, gloss, normalize(normal), world, inSun);
    result = vec4(shown(hazed(c, 1. / gl_FragCoord.w)), colour.a);
#endif
}
)";

// The line around a thing: its shapes again, each corner pushed outwards.
inline constexpr const char* OutlineVertex = R"(
uniform vec2 width; // as shares of the picture's half

void main()
{
    vec4 at = toClip * vec4(place(), 1);
    vec2 folded = onPictureIn * 2. - 1.;
    vec3 outward = vec3(folded, 1. - abs(folded.x) - abs(folded.y));
    outward.xy -= max(-outward.z, 0.) * vec2(folded.x < 0. ? -1. : 1., folded.y < 0. ? -1. : 1.);
    vec2 way = (toClip * vec4(turned(outward), 0)).xy / max(width, vec2(1e-9)); // on the screen
    gl_Position = at + vec4(way / max(length(way), 1e-6) * width * at.w, 0, 0);
}
)";
// Written as it comes, without shown(), so the uniform holds a screen colour. The vertex stage
// reads onPictureIn as a direction folded into a square, and multiplies its push by w to undo the
// later division: a width of .004 stays .004 of the half picture near and far.
inline constexpr const char* OutlineFragment = R"(
uniform vec4 colour;
out vec4 result;
void main() { result = colour; }
)";

// Puts a picture on the screen that was drawn without samples: where brightness jumps, it is blurred along the edge.
inline constexpr const char* SmoothVertex = R"(
out vec2 at;
void main()
{
    at = vec2(gl_VertexID == 1 ? 2 : 0, gl_VertexID == 2 ? 2 : 0);
    gl_Position = vec4(at * 2. - 1., 0, 1);
}
)";
// The four looks half a pixel off towards the corners give the slope of brightness, and along is
// at right angles to it. Above a level edge between 0 and 1 it is (2, 0), divided by .06 and
// clamped to 6 pixels, so near looks 1 pixel to each side and far also 3. If far is darker or
// brighter than everything around the pixel, it has reached across something else, and near is
// taken. The .008 keeps even areas from dividing by 0.
inline constexpr const char* SmoothFragment = R"(
layout(binding = 0) uniform sampler2D picture;
in vec2 at;
out vec4 result;

vec3 look(vec2 point) { return textureLod(picture, point, 0.).rgb; }
float bright(vec3 colour) { return dot(colour, vec3(.3, .59, .11)); }

void main()
{
    vec2 pixel = 1. / vec2(textureSize(picture, 0)), side = vec2(1, -1);
    vec3 here = look(at);
    vec4 around = vec4(bright(look(at - .5 * pixel)), bright(look(at + .5 * pixel * side)),
                       bright(look(at - .5 * pixel * side)), bright(look(at + .5 * pixel)));
    float least = min(min(min(around.x, around.y), min(around.z, around.w)), bright(here));
    float most = max(max(max(around.x, around.y), max(around.z, around.w)), bright(here));
    vec2 along = vec2(around.z + around.w - around.x - around.y, around.x + around.z - around.y - around.w);
    along /= min(abs(along.x), abs(along.y)) + max(dot(around, vec4(.03)), .008);
    along = clamp(along, -6., 6.) * pixel;
    vec3 near = .5 * (look(at - along / 6.) + look(at + along / 6.));
    vec3 far = .5 * near + .25 * (look(at - along / 2.) + look(at + along / 2.));
    float level = bright(far);
    result = vec4(level < least || level > most ? near : far, 1);
}
)";

} // namespace RoomShaders
