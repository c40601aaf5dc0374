"""The sounds of single letters, from which children learn to read: consonants without a vowel. letters.txt says what each is cut from.

Kinds: hold makes a steady sound longer, and roll taps the tongue in it. hiss and burst make new noise of the piece's colour, so that
no voice is left in it. cut takes the piece as it is, and stop a voiced stop with the first of its vowel, without which nobody hears it."""
from pathlib import Path

import numpy as np

import audio
import rhvoice

SOUNDS = {row.split()[0]: row.split()[1:] for row in Path(__file__).with_name("letters.txt").read_text(encoding="utf-8").splitlines()
          if row and row[0] != "#"}


def held(x, rate, start, end, length):
    """The steady piece made longer: windows from to and fro in it, each laid where it fits the last one, all as loud."""
    hop, reach, first = int(0.015 * rate), int(0.004 * rate), int(start * rate)  # reach: more than half a turn of the voice
    window, last = np.hanning(2 * hop + 1)[:-1], max(first + 1, int(end * rate) - 2 * hop - reach)
    out, at = np.zeros(int(length * rate) + 3 * hop), first
    out[:2 * hop] = x[at:at + 2 * hop] * np.r_[np.ones(hop), window[hop:]]
    loud = np.linalg.norm(x[first:first + 4 * hop]) / 2 ** 0.5
    for i in range(1, int(length * rate) // hop + 1):
        way, follows = i * hop % (2 * (last - first)), x[at + hop:at + 2 * hop]
        want = first + min(way, 2 * (last - first) - way)
        at = max(range(want - reach, want + reach), key=lambda p: x[p:p + hop] @ follows / np.linalg.norm(x[p:p + hop]))
        piece = x[at:at + 2 * hop]
        out[i * hop:(i + 2) * hop] += piece * window * (loud / np.linalg.norm(piece))
    return out[:int(length * rate)]


def noise(piece, rate, length):
    """Noise with the colour of the piece: no seam, no repetition."""
    frames = np.lib.stride_tricks.sliding_window_view(piece, 256)[::64] * np.hanning(256)
    colour, bands = np.sqrt((abs(np.fft.rfft(frames)) ** 2).mean(0)), np.fft.rfftfreq(256, 1 / rate)
    white = np.random.default_rng(1).standard_normal((1, int(length * rate)))
    return audio.shape(white, rate, lambda f: np.interp(f, bands, colour) * (f > 200))[0]


def make(letter, higher=1):
    """The letter's sound, its rate and its brightness. The voice may be higher by a factor."""
    syllable, speed, *times, kind, length, bright = SOUNDS[letter]
    start, end, steady, length = (0 if t == "-" else float(t) for t in (*times, length))
    voice = ("slt", 105) if letter.isascii() else ("irina", 110)
    x, rate = rhvoice.say(voice[0], syllable.replace("_", " "), int(speed), voice[1] * higher)
    piece = x[int(start * rate):int(end * rate)]
    if kind == "cut":
        rise, fall = 0.01, 0.05
    elif kind == "stop":  # the soft burst comes nearer to the loud vowel
        around = np.hanning(rate // 125)
        piece = piece / (np.convolve(piece ** 2, around / around.sum(), "same") + 1e-7) ** 0.25
        rise, fall = 0.008, 0.05
    elif kind == "hiss":
        piece, rise, fall = noise(piece, rate, length), 0.06, 0.12
    elif kind == "burst":
        piece, rise, fall = noise(piece, rate, length), 0.002, 0.02
        piece *= np.logspace(0, -1, piece.size)
    else:
        piece = np.r_[x[int(start * rate):int(steady * rate)], held(x, rate, steady, end, length - (steady - start))]
        rise, fall = 0.04, 0.14
    if kind == "roll":  # 25 taps a second
        piece *= 1 - 0.85 * np.exp(-((np.arange(piece.size) / rate % 0.04 - 0.02) / 0.006) ** 2 / 2)
    x = audio.fade(piece[None], rate, rise, fall)
    return np.pad(0.5 * x / abs(x).max(), ((0, 0), (rate // 30, 0))), rate, float(bright)  # a burst without silence before it clicks


def colour(x, rate):
    """What tells two sounds apart, however loud: each band's share in the beginning, the middle and the end, in dB."""
    size = rate // 25
    power = abs(np.fft.rfft(np.lib.stride_tricks.sliding_window_view(x[0], size)[::size // 4] * np.hanning(size))) ** 2
    first, *_, last = np.nonzero(power.sum(1) > power.sum(1).max() / 100)[0]
    bands = np.searchsorted(np.fft.rfftfreq(size, 1 / rate), np.geomspace(850, 7700, 13) - 700)  # as wide as an ear's
    parts = np.array_split(np.add.reduceat(power[first:last + 1], bands, 1)[:, :-1], 3)
    shares = 10 * np.log10([part.mean(0) + power.max() / 1e7 for part in parts])
    return shares - shares.mean()


def faults(letter, x, rate):
    """What a teacher would not say: a sound cut short, one that comes in pieces, or a voice where there is none ("kuh" for k)."""
    _, _, start, end, _, kind, length, _ = SOUNDS[letter]
    length = float(end) - float(start) if length == "-" else float(length)
    step = rate // 100
    loud = np.convolve(audio.shape(x, rate, audio.ear)[0] ** 2, np.ones(3 * step), "same")[::step]
    loud = 10 * np.log10(loud / loud.max() + 1e-9)
    first, *_, last = np.nonzero(loud > -20)[0]
    loud = loud[first:last + 1]
    found = []
    if abs(loud.size / 100 / length - 1) > 0.3:
        found.append(f"lasts {loud.size / 100:.2f} s instead of {length:.2f}")
    if (np.minimum(np.maximum.accumulate(loud), np.maximum.accumulate(loud[::-1])[::-1]) - loud).max() > 8:
        found.append("comes in pieces")
    if kind in ("hiss", "burst", "cut"):  # a voice repeats itself 120 to 400 times a second
        x, rate = audio.shape(x, rate, lambda f: (f > 80) & (f < 900))[0][::rate // 8000], 8000
        windows = np.lib.stride_tricks.sliding_window_view(np.pad(x, 320), 320 + rate // 120)[::80]
        parts = [windows[:, lag:lag + 320] for lag in (0, *range(rate // 400, rate // 120))]
        first, *later = [part / (np.linalg.norm(part, axis=1, keepdims=True) + 1e-6) for part in parts]
        alike = np.max([(first * part).sum(1) for part in later], 0)
        if np.average(alike, weights=(parts[0] ** 2).sum(1)) > 0.56:
            found.append("has a voice in it")
    return found
