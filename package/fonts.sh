#!/bin/sh
# fonts.sh PACKAGE: the game's fonts with their licences.
set -e
package=$1
noto=/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc
smiley=/usr/share/fonts/truetype/smiley-sans/SmileySans-Oblique.ttf
mkdir -p "$package/licences"
hb-subset --face-index=2 \
  --unicodes=20-7e,a0-ff,2010-203b,2460-2473,25a0-25cf,2605,2606,3000-303f,4e00-9fff,ff01-ff5e,ffe5 \
  --output-file="$package/mnjzy.ttf" "$noto"
for other in mnjzy1 mnjyy; do ln -f "$package/mnjzy.ttf" "$package/$other.ttf"; done
cp "$smiley" "$package/title.ttf"
cp /usr/share/doc/fonts-noto-cjk/copyright "$package/licences/mnjzy.txt"
cp /usr/share/doc/fonts-smiley-sans/copyright "$package/licences/title.txt"
cp /usr/share/doc/fonts-symbola/copyright "$package/licences/symbols.txt"
cp /usr/share/doc/fonts-materialdesignicons-webfont/copyright "$package/licences/icons.txt"
printf '\nThe game shows these icons recoloured and outlined.\n' >>"$package/licences/icons.txt"
