"""How loud a recording seems, so that all can be made even."""
import subprocess
from typing import NamedTuple

# A phone plays little of the deep and the ear hears more of the high; the silence around lets a short sound fill the window.
AS_HEARD = ["highpass", "250", "treble", "+4", "2k", "pad", "0.2", "0.2"]
# Music is weighed as broadcasters do it: two filters for the head and the ear, over its whole length.
AS_BROADCAST = ["rate", "48k", "biquad", "1.53512486", "-2.69169619", "1.19839281", "1", "-1.69065929", "0.73248077",
                "biquad", "1", "-2", "1", "1", "-1.99004745", "0.99007225"]


class Loudness(NamedTuple):
    """All but the seconds in decibels below full scale."""
    heard: float  # the loudest tenth of a second, as the ear weighs it
    average: float
    peak: float
    seconds: float


def measure(path):
    heard = stats(path, AS_HEARD, ["RMS Pk dB"])
    return Loudness(*heard, *stats(path, [], ["RMS lev dB", "Pk lev dB", "Length s"]))


def measure_music(path):
    return stats(path, AS_BROADCAST, ["RMS lev dB"])[0]


def stats(path, effects, rows):
    """Rows of sox's table, for all channels together."""
    table = subprocess.run(["sox", path, "-n", *effects, "stats", "-w", "0.1"], check=True, capture_output=True, text=True).stderr
    return [float(line[len(row):].split()[0]) for row in rows for line in table.splitlines() if line.startswith(row)]
