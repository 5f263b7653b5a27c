/*
 * GLSL sources for drawing the land, its shadows and lamps, flat pictures and the passes over the
 * finished picture. One vertex source, cut to size by switches such as TEXTURED, LAMPS and
 * OPENING, feeds both the mesh and the water colours, so both stages of a program must be built
 * with the same switches or their ins and outs no longer match. The depth pair fills the map that
 * sunAt later reads, which is why that lookup has to stand before the fragment source that calls
 * it. The picture vertices hand mainPlace to the smoothing, blur and effects sources. Attribute
 * locations are fixed here, and vertex data must follow them.
 */
#pragma once

/// The programs of the renderer. Colours are squared before light is added and rooted at the end, which comes close to
/// how light adds up and costs next to nothing. All places are relative to the camera, since the map is large.
namespace platform::gl::shaders {

// The pose comes as three rows, so a place is three dot products. The palette is read at column
// slot, row emissionAndPalette.w. Its alpha holds two scales: 1 does not glow, 0.75 glows by half
// at any hour, and 0.25 glows by half of lampsOn. Glow takes the place of sun and lamp light and
// lifts the shade to 1. Lamps reach fully up to a height of about 0.9 and fade out at about 5.5,
// where 1.2 - 0.22 * height meets 0. With OPENING, faces whose front is turned to the foot get
// above = -1, which keeps them whole.
inline constexpr const char* meshVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normalAndShade;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in uint slot;
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
layout(location = 7) in vec4 colour;
layout(location = 8) in vec4 emissionAndPalette;

uniform sampler2D palettes;
uniform mat4 toScreen;
uniform mat4 toShadow;
uniform vec3 towardsSun;
uniform vec3 sunlight;
uniform vec3 ambient;
uniform float lampsOn;
uniform vec3 viewAxis;    // along which haze is measured
uniform vec2 hazeRange;   // begin, 1 / length

#ifdef TEXTURED
uniform vec4 textureScaleAndOffset;
out vec2 mainPlace;
out float alpha;
out vec3 emission;
#endif
// Faces are flat, so what is one for all of a face is not blended, which is cheaper.
flat out vec3 ownLight;       // ambient and emitted
flat out vec3 sunLight;       // arrives unless something stands in the way
out vec4 shadowPlaceAndShade;
out float distant;            // how much of it is lost in haze; below 0 and above 1 too, since seas are one triangle
#ifdef WATER
out vec3 place;
#endif
#ifdef LAMPS
uniform vec4 lightArea;       // begin (x, z), 1 / size, height that places count from
out vec3 lightPlace;          // on the map of lights, and how much of it arrives
flat out vec3 surface;
#endif

#ifdef OPENING
uniform vec3 foot;            // of the subject: what is lower stays whole, and walls that it stands before
out float above;              // below 0 there
#endif

void main() {
    vec4 local = vec4(position, 1);
    vec3 world = vec3(dot(row0, local), dot(row1, local), dot(row2, local));
    vec3 normal = normalize(vec3(dot(row0.xyz, normalAndShade.xyz), dot(row1.xyz, normalAndShade.xyz),
                                 dot(row2.xyz, normalAndShade.xyz)));
    // Walls stand back by a hair, so that they don't show through the edge of the ground that hides them.
    gl_Position = toScreen * vec4(world + viewAxis * (normal.y < 0.5 ? 0.01 : 0.0), 1);
    vec4 paint = texelFetch(palettes, ivec2(int(slot), int(emissionAndPalette.w)), 0);
    // The lower half of alpha belongs to what shines in the dark only.
    float glow = paint.a > 0.5 ? 2.0 - 2.0 * paint.a : (1.0 - 2.0 * paint.a) * lampsOn;
    if (paint.a < 0.5) paint.rgb = mix(mix(paint.rgb, paint.bgr * 0.65, paint.g), paint.rgb, lampsOn);  // sky in glass
    vec3 base = max(paint.rgb * colour.rgb, 0.0);
    base *= base;
    vec3 shining = emissionAndPalette.rgb * emissionAndPalette.rgb;

#ifdef UNLIT
    ownLight = base;
    sunLight = vec3(0);
#else
    // From the side away from the sun comes what the land throws back, so that shaded walls keep their form.
    vec3 around = ambient * (0.82 + 0.18 * normal.y + 0.16 * max(-dot(normal.xz, towardsSun.xz), 0.0));
    ownLight = base * mix(around, vec3(1.1), glow);
    sunLight = base * sunlight * (max(dot(normal, towardsSun), 0.0) * (1.0 - glow));
#endif
#ifdef TEXTURED
    emission = shining;
    mainPlace = texturePlace * textureScaleAndOffset.xy + textureScaleAndOffset.zw;
    alpha = colour.a;
#else
    ownLight += shining;
#endif
    distant = (dot(world, viewAxis) - hazeRange.x) * hazeRange.y;
    shadowPlaceAndShade = vec4((toShadow * vec4(world + normal * 0.05, 1)).xyz, mix(normalAndShade.w, 1.0, glow));
#ifdef WATER
    place = world;
#endif
#ifdef OPENING
    above = dot(world - foot, normal) > 0.0 ? world.y - foot.y : -1.0;
#endif
#ifdef LAMPS
    // Looked up before the surface, so that walls are lit by what stands before them.
    lightPlace = vec3((world.xz + normal.xz * 0.45 - lightArea.xy) * lightArea.z,
                      1.2 - 0.22 * (world.y + lightArea.w));
    surface = base * (1.0 - glow);
#endif
}
)";

/// Several plain looks at the map blend the edge of a shadow; on software graphics they cost less than filtered ones.
inline constexpr const char* shadowLookup = R"(
uniform sampler2D shadowMap;
uniform float shadowTexel;

float sunAt(vec3 place) {
#ifdef SOFT
    const int looks = 8;
    const vec2 around[8] = vec2[](vec2(0.25, 1.25), vec2(1.25, -0.25), vec2(-0.25, -1.25), vec2(-1.25, 0.25),
                                  vec2(0.65, 0.35), vec2(0.35, -0.65), vec2(-0.65, -0.35), vec2(-0.35, 0.65));
#else
    const int looks = 2;
    const vec2 around[2] = vec2[](vec2(0.35, 0.35), vec2(-0.35, -0.35));
#endif
    float lit = 0.0;
    for (int i = 0; i < looks; ++i) lit += step(place.z, texture(shadowMap, place.xy + around[i] * shadowTexel).r);
    return lit / float(looks);
}
)";

// The two parts of an opening split the pixels between them: the product of steps is 1 only inside
// the circle and at or above the foot, and a pixel survives just where that equals within, so none
// is drawn twice or left out. Alpha is 0.25 up to 0.7 of the radius and 1 at the rim; at 0.85 it
// is 0.625. The outer part also writes low alpha where feet of walls lie in the circle, so
// blending it would make them glassy. Haze is mixed in before the root, while colours are still
// squared. Full shade takes all ambient light but only half of the sun.
inline constexpr const char* meshFragment = R"(
flat in vec3 ownLight;
flat in vec3 sunLight;
in vec4 shadowPlaceAndShade;
in float distant;
uniform vec3 haze;
#ifdef LAMPS
in vec3 lightPlace;
flat in vec3 surface;
uniform sampler2D lightMap;
#endif
#ifdef TEXTURED
in vec2 mainPlace;
in float alpha;
in vec3 emission;
uniform sampler2D mainTexture;
uniform sampler2D emissionTexture;
uniform float cutOut;          // thinner than this is not there
#endif
#ifdef OPENING
uniform vec3 opening;          // middle and radius, in pixels
uniform float within;          // 1: only what lies in it, 0: only the rest
in float above;
#endif
out vec4 result;

void main() {
#ifdef OPENING
    float away = distance(gl_FragCoord.xy, opening.xy) / opening.z;
    if (step(away, 1.0) * step(0.0, above) != within) discard;
#endif
    vec3 light = ownLight;
#ifndef UNLIT
    float shade = shadowPlaceAndShade.w;
    light = light * shade + sunLight * (sunAt(shadowPlaceAndShade.xyz) * (0.5 + 0.5 * shade));
#endif
#ifdef LAMPS
    vec3 lamps = surface * texture(lightMap, lightPlace.xy).rgb * (2.0 * clamp(lightPlace.z, 0.0, 1.0));
    light += lamps / (1.0 + 0.6 * max(lamps.r, lamps.b));  // snow and white walls don't burn out
#endif
#ifdef TEXTURED
    vec4 paint = texture(mainTexture, mainPlace);
    if (paint.a * alpha < cutOut) discard;
    light = light * paint.rgb * paint.rgb + emission * texture(emissionTexture, mainPlace).rgb;
    result = vec4(sqrt(mix(light, haze, clamp(distant, 0.0, 1.0))), paint.a * alpha);
#else
    result = vec4(sqrt(mix(light, haze, clamp(distant, 0.0, 1.0))), 1);
#endif
#ifdef OPENING
    result.a = mix(0.25, 1.0, smoothstep(0.7, 1.0, away));
#endif
}
)";

/// Water takes its form from the same vertices; its colour moves over the ground plan.
inline constexpr const char* waterFragment = R"(
flat in vec3 ownLight;
flat in vec3 sunLight;
in vec4 shadowPlaceAndShade;
in float distant;
uniform vec3 haze;
in vec3 place;
uniform sampler2D noise;
uniform vec2 origin;           // of the places, within the noise's period
uniform float time;
out vec4 result;

void main() {
    vec2 ground = place.xz + origin;
    float slow = texture(noise, ground * 0.03125 + vec2(time * 0.010, time * 0.006)).r;
    float fast = texture(noise, ground * 0.125 + vec2(-time * 0.021, time * 0.017)).r;
    // Thin bright lines where the two patterns meet at one height, broken up by the slow one.
    float crest = smoothstep(0.045, 0.015, abs(slow * 0.9 + fast - 0.98)) * smoothstep(0.42, 0.62, slow) * 0.4;
    float sun = sunAt(shadowPlaceAndShade.xyz);
    vec3 light = ownLight + sunLight * sun;
    light *= 0.86 + 0.28 * slow;
    light += (ownLight + sunLight * sun + 0.25 * sun) * crest;
    result = vec4(sqrt(mix(light, haze, clamp(distant, 0.0, 1.0))), 0.86 + 0.14 * crest);
}
)";

// Uses the same locations for position and rows as meshVertex, so the same vertex data can serve
// both; a change to one must be made in the other. Here toScreen is the sun's view, and places
// must count from the same eye as that matrix, or shadows slip away from what casts them.
inline constexpr const char* depthVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 4) in vec4 row0;
layout(location = 5) in vec4 row1;
layout(location = 6) in vec4 row2;
uniform mat4 toScreen;
void main() {
    vec4 local = vec4(position, 1);
    gl_Position = toScreen * vec4(dot(row0, local), dot(row1, local), dot(row2, local), 1);
}
)";

// Writes no colour, as the shadow map has none. Depth is stored by the pipeline itself, without
// help from here.
inline constexpr const char* depthFragment = "void main() {}";

/// Lamps as seen from above.
inline constexpr const char* lampVertex = R"(
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 colourAndBeam;
uniform vec4 area;
out vec2 within;
out vec4 lamp;
void main() {
    gl_Position = vec4((place - area.xy) * area.z * 2.0 - 1.0, 0, 1);
    within = corner;
    lamp = colourAndBeam;
}
)";

// A round lamp fades with the squared distance from its middle: at half its radius fromMiddle is
// 0.25, near is 0.75 and the light is 0.5625 of full. A beam starts at within.x = 0 with a half
// width of 0.16 and reaches 1 at within.x = 1. Halfway along, on its axis, near is 0.5 and a
// quarter of the light is left; there it ends sideways at 0.58. Both shapes reach zero smoothly,
// so the edges of the drawn corners don't show.
inline constexpr const char* lampFragment = R"(
in vec2 within;
in vec4 lamp;
out vec4 result;
void main() {
    float fromMiddle = dot(within, within);
    if (lamp.w > 0.5) {  // a beam widens and fades
        float off = within.y / mix(0.16, 1.0, within.x);
        fromMiddle = 1.0 - (1.0 - within.x) * max(1.0 - off * off, 0.0);
    }
    float near = max(1.0 - fromMiddle, 0.0);
    result = vec4(lamp.rgb * near * near, 1);
}
)";

// Takes no pose, unlike meshVertex: positions must already be in the space that toScreen starts
// from. Its locations 1 and 2 also mean other things than in the mesh layout, so vertex data for
// one does not fit the other.
inline constexpr const char* flatVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 colour;
uniform mat4 toScreen;
out vec2 mainPlace;
out vec4 tint;
void main() {
    gl_Position = toScreen * vec4(position, 1);
    mainPlace = texturePlace;
    tint = colour;
}
)";

// Colours are multiplied as they are, without squares, light or haze, so a white tint leaves the
// picture unchanged. Alpha is multiplied too, which lets a tint fade a picture out.
inline constexpr const char* flatFragment = R"(
in vec2 mainPlace;
in vec4 tint;
uniform sampler2D mainTexture;
out vec4 result;
void main() { result = texture(mainTexture, mainPlace) * tint; }
)";

// Needs no vertex data: the corner is made from the number of the vertex. Numbers 0 to 3 give
// (0,0), (1,0), (0,1) and (1,1), the order of a triangle strip that fills the viewport; number 2,
// for one, lands at (-1, 1), top left. Other counts or a first vertex other than 0 would miss the
// corners.
inline constexpr const char* pictureVertex = R"(
out vec2 mainPlace;
uniform vec4 part;  // of the picture: left, bottom, width, height
void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    mainPlace = part.xy + corner * part.zw;
    gl_Position = vec4(corner * 2.0 - 1.0, 0, 1);
}
)";

/// Smooths the steps of slanted edges: where neighbours differ, blends along the edge.
inline constexpr const char* smoothFragment = R"(
in vec2 mainPlace;
uniform sampler2D mainTexture;
uniform vec2 pixel;
out vec4 result;

float brightness(ivec2 offset) {
    return dot(texelFetch(mainTexture, ivec2(gl_FragCoord.xy) + offset, 0).rgb, vec3(0.3, 0.59, 0.11));
}

void main() {
    vec4 middle = texelFetch(mainTexture, ivec2(gl_FragCoord.xy), 0);
    float m = dot(middle.rgb, vec3(0.3, 0.59, 0.11));
    float nw = brightness(ivec2(-1, 1)), ne = brightness(ivec2(1, 1));
    float sw = brightness(ivec2(-1, -1)), se = brightness(ivec2(1, -1));
    float low = min(m, min(min(nw, ne), min(sw, se))), high = max(m, max(max(nw, ne), max(sw, se)));
    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    float small = max((nw + ne + sw + se) * 0.03, 0.008);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + small), -6.0, 6.0) * pixel;
    vec3 blended = 0.5 * (texture(mainTexture, mainPlace - along * 0.2).rgb +
                          texture(mainTexture, mainPlace + along * 0.2).rgb);
    result = high - low < max(0.04, high * 0.1) ? middle : vec4(blended, middle.a);
}
)";

/// One direction of a blur.
inline constexpr const char* blurFragment = R"(
in vec2 mainPlace;
uniform sampler2D mainTexture;
uniform vec2 pixel;
out vec4 result;
void main() {
    vec4 sum = texture(mainTexture, mainPlace) * 0.227;
    sum += (texture(mainTexture, mainPlace + pixel * 1.385) + texture(mainTexture, mainPlace - pixel * 1.385)) * 0.316;
    sum += (texture(mainTexture, mainPlace + pixel * 3.231) + texture(mainTexture, mainPlace - pixel * 3.231)) * 0.0705;
    result = sum;
}
)";

// Here part must be the same as for the vertices, since it turns mainPlace back into 0..1 of the
// picture. The value corner is 0 in the middle, 0.5 halfway along an edge of the picture and 1 in
// its corners. With all strengths at 0 the colours come through unchanged, though alpha becomes 1.
// Order matters: film is laid over the graded picture, and vignette and hurt over both. Hurt is
// tripled and capped, so 0.3 already gives 0.9 and anything from a third up looks the same. Grain
// and scratches change 16 times a second, and a scratch shows in about 45% of those ticks.
inline constexpr const char* effectsFragment = R"(
in vec2 mainPlace;
uniform sampler2D mainTexture;
uniform vec4 part;
uniform vec4 strengths;  // vignette, grade, hurt, old film
uniform float time;
out vec4 result;

float random(vec2 seed) { return fract(sin(dot(seed, vec2(12.9898, 78.233))) * 43758.5453); }

void main() {
    vec2 fromMiddle = (mainPlace - part.xy) / part.zw - 0.5;
    float corner = dot(fromMiddle, fromMiddle) * 2.0;
    vec2 shift = fromMiddle * corner * strengths.x * 0.035 * part.zw;
    vec3 colour = vec3(texture(mainTexture, mainPlace - shift).r, texture(mainTexture, mainPlace).g,
                       texture(mainTexture, mainPlace + shift).b);
    float grey = dot(colour, vec3(0.3, 0.59, 0.11));
    vec3 graded = mix(vec3(grey), colour, 0.3);
    graded = graded * graded * (3.0 - 2.0 * graded);
    colour = mix(colour, graded, strengths.y);

    if (strengths.w > 0.0) {
        float tick = floor(time * 16.0);
        float grain = random(mainPlace + tick * 0.013) - 0.5;
        float line = random(vec2(tick, 3.0));
        float scratch = smoothstep(0.0012, 0.0, abs(fromMiddle.x + 0.5 - line)) * step(0.55, random(vec2(tick, 7.0)));
        vec3 brown = vec3(1.06, 0.92, 0.70) * (grey * 0.92 + 0.06) + grain * 0.09 + scratch * 0.35;
        colour = mix(colour, brown * (0.96 + 0.06 * random(vec2(tick, 1.0))), strengths.w);
    }
    colour *= 1.0 - strengths.x * smoothstep(0.12, 1.05, corner);
    float hurt = min(strengths.z * 3.0, 1.0);  // a heartbeat of it, at 0.3, is meant to be seen
    colour = mix(colour, vec3(0.75, 0.06, 0.05), hurt * 0.65 * smoothstep(0.1, 1.0, corner));
    result = vec4(colour, 1);
}
)";

}  // namespace platform::gl::shaders
