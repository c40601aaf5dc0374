// Turns a shot of a sprite into a blurred mask, the same in all four channels.
uniform vec4 _round_H[4];      // eight offsets on a ring, two to a vector
uniform vec2 _tresh_params;    // the threshold, and how softly it sets in
uniform float _CHANNEL_MODE_R; // 1: the red channel shines, 0: alpha

float Mask(vec2 at) {
    vec4 shot = Picture(at);
    float strength = mix(shot.a, shot.r, _CHANNEL_MODE_R);
    float knee = max(_tresh_params.y * (1. - _tresh_params.x), .001);
    return clamp((strength - _tresh_params.x) / knee, 0., 1.);
}

// The offsets alone would spread the light farther sideways than upwards.
float FourWays(vec2 at, vec2 by) {
    vec2 across = (by / pixelSize).yx * vec2(-1., 1.) * pixelSize;
    return Mask(at + by) + Mask(at - by) + Mask(at + across) + Mask(at - across);
}

vec4 Shade(vec2 at) {
    float sum = 0.;
    for (float ring = 1.; ring <= 3.; ++ring)
        for (int i = 0; i < 4; ++i) {
            vec4 pair = _round_H[i] * ring / 3.;
            sum += FourWays(at, pair.xy) + FourWays(at, pair.zw);
        }
    return vec4(sum / 96.);
}
