"""RHVoice speaks the Russian lines, and the syllables from which the sounds of letters are cut."""
import re
import subprocess
import tempfile
import wave

import numpy as np


def say(voice, text, speed, pitch, quality="max"):
    """The speech and its rate. The voice wants stress as an accent after the vowel: a plus would part the word."""
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        subprocess.run(["RHVoice-test", "-p", voice, "-r", str(round(speed)), "-t", str(round(pitch)), "-q", quality, "-o", file.name],
                       input=re.sub(r"\+(.)", "\\1\u0301", text).encode(), check=True)
        with wave.open(file.name) as sound:
            return np.frombuffer(sound.readframes(sound.getnframes()), "<i2") / 32768, sound.getframerate()


def say_all(texts, *how):
    """The speech of each text, and its rate. The program starts slowly, so it says all at once, with a known sound between them."""
    between, rate = say("irina", "ых", *how)
    said = say("irina", "\n\nых\n\n".join(texts), *how)[0].tobytes().split(between.tobytes())
    if len(said) != len(texts):
        raise RuntimeError(f"the voice said {len(said)} lines instead of {len(texts)}")
    return [np.frombuffer(x) for x in said], rate


def unstressed(words):
    """Those that the voice mumbles, as it doesn't know their stress: they sound like none of their stressed forms."""
    forms = [word[:m.start()] + "+" + word[m.start():] for word in words for m in re.finditer("[аеиоуыэюя]", word)]
    stressed = say("irina", "\n\n".join(forms), 300, 100, "min")[0].tobytes()
    return [word for word, x in zip(words, say_all(words, 300, 100, "min")[0]) if x.tobytes() not in stressed]
