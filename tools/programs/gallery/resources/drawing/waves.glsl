// Shows the picture as through moving water.
uniform float _Phase;  // in turns
uniform float _Height; // in pixels of the picture

vec4 Shade(vec2 at) {
    float wave = sin((at.y * 3. + _Phase) * 6.2831853);
    return Picture(at + vec2(wave * _Height * pixelSize.x, 0.));
}
