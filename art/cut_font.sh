#!/bin/bash
# Cuts Noto Sans SC to the characters players read and type: art/cut_font.sh NotoSansSC_900Black.ttf
# Those are GB2312 (simplified) and Big5 level 1 (traditional); a third of the file remains.
# Needs Debian's python3-fonttools.
set -e
font=$(realpath "$1")
CDPATH= cd "$(dirname "$0")/.."
characters=$(mktemp)
trap 'rm -f "$characters"' EXIT

/usr/bin/python3 - >"$characters" <<'PYTHON'
def decodable(encoding, first_bytes, second_bytes):
    for first in first_bytes:
        for second in second_bytes:
            yield bytes([first, second]).decode(encoding, "ignore")


ascii = {chr(code) for code in range(32, 127)}
simplified = set(decodable("gb2312", range(0xA1, 0xF8), range(0xA1, 0xFF)))
traditional = set(decodable("big5", range(0xA1, 0xC7), range(0x40, 0xFF)))
print("".join(sorted(ascii | simplified | traditional)))
PYTHON

/usr/bin/python3 -m fontTools.subset "$font" --text-file="$characters" --layout-features='*' \
    --output-file=assets/fonts/NotoSansSC-Black.ttf
