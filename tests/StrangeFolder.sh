#!/usr/bin/env bash
# Builds the assets and the levels in a folder whose name shells would take apart, beside one that must stay, and among
# the files that other programs leave. Little stands in for the slow parts: one empty picture, and a databuild that only
# writes its file.
set -euo pipefail
shopt -s extglob
CDPATH= cd "$(dirname "$0")/.."
place=$(mktemp -d "$PWD/build/StrangeFolder.XXX")  # The system's own folder may let no program run.
trap 'rm -rf "$place"' EXIT
project="$place/R&D/My games"
mkdir -p "$place/R" "$project"/{art,assets,engine,foundation,level_data,levels/SET,programs}
ln -s "$PWD"/!(art|assets|build|engine|foundation|level_data|levels|programs) "$project"
ln -s "$PWD"/assets/fonts "$project"/assets
ln -s "$PWD"/programs/!(DataBuild.cpp) "$project"/programs
cat >"$project"/art/atlas.py <<'END'
import pathlib, sys
pathlib.Path(sys.argv[1]).mkdir()
pathlib.Path(sys.argv[1], "sprites.txt").touch()
END
cat >"$project"/programs/DataBuild.cpp <<'END'
#include <fstream>
int main(int, char** arguments) { std::ofstream file(arguments[2]); }
END
touch "$project"/{engine,foundation,level_data}/Empty.cpp "$project"/levels/{notes.txt,.DS_Store,SET/Data.Root.txt}
for folder in assets engine levels/SET; do ln -s nowhere "$project/$folder/.#Unsaved.cpp"; done

cd "$project"
export CCACHE_DISABLE=1
PATH="/usr/bin:$PATH" cmake --preset dev -D CMAKE_DISABLE_PRECOMPILE_HEADERS=ON >configured.txt
tools/build dev levels
[ -e build/dev/bin/assets/sprites/sprites.txt ]
[ -e build/dev/bin/assets/Data.Root.SET.bin.bytes ]
[ -e "$place/R" ]
tools/build dev levels
grep "no work to do" build/dev.log

# Who builds before the compiler is there gets the same program later, also with an old tool that comes first.
mkdir "$place/bin"
ln -s /usr/bin/!(clang*) "$place/bin"
if PATH="$place/bin" tools/build release help; then exit 1; fi
mkdir "$place/own"
ln -s /bin/false "$place/own/cmake"
PATH="$place/own:$PATH" tools/build release help
grep "CMAKE_CXX_FLAGS_RELEASE:STRING=-O3" build/release/CMakeCache.txt

# Who renames the folder goes on building.
mv "$project" "$place/R&D/Mum's games"
cd "$place/R&D/Mum's games"
tools/build release help
