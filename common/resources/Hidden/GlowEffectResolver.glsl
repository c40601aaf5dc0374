// Blurs a glow's mask once more, which hides its coarse pixels, and colours it.
uniform vec4 _round_H[4]; // eight offsets on a ring, two to a vector
uniform vec4 _GlowColor;

// The offsets alone would spread the light farther sideways than upwards.
float FourWays(vec2 at, vec2 by) {
    vec2 across = (by / pixelSize).yx * vec2(-1., 1.) * pixelSize;
    return Picture(at + by).a + Picture(at - by).a + Picture(at + across).a + Picture(at - across).a;
}

vec4 Shade(vec2 at) {
    float sum = 0.;
    for (int i = 0; i < 4; ++i) sum += FourWays(at, _round_H[i].xy) + FourWays(at, _round_H[i].zw * .6);
    float light = min(sum / 32. * 2., 1.); // at the sprite's rim the blurred mask is one half
    return vec4(_GlowColor.rgb, 1.) * _GlowColor.a * light;
}
