#!/usr/bin/env python3
"""Takes the numbers of the human figure out of the data package: take_figure.py PACKAGE OUT.gz

content/figure/README.md says where the package comes from. What is written is read by HumanData.cpp.
"""
import array
import gzip
import json
import os
import struct
import sys

PARTS = ("body", "helper-tights", "helper-skirt", "helper-l-eye", "helper-r-eye", "helper-upper-teeth")
# Every target that the figure's shape, her faces and her expressions use. "l-" stands for both sides.
TARGETS = """
macrodetails/caucasian-female-young asian-female-young african-female-young universal-female-young-averagemuscle-minweight
universal-female-young-averagemuscle-averageweight proportions/female-young-averagemuscle-minweight-idealproportions
height/female-young-averagemuscle-minweight-maxheight caucasian-female-old
legs/legs-lowerlegheight-incr legs-upperlegheight-incr
neck/neck-scale-vert-more neck-scale-horiz-less
measure/measure-waist-decrease measure-shoulder-decrease
torso/torso-scale-horiz-decr torso-vshape-less
armslegs/l-upperarm-skinny l-lowerarm-skinny l-upperarm-shoulder-muscle-decr l-upperarm-scale-horiz-decr
l-hand-fingers-distance-decr l-hand-fingers-diameter-decr l-hand-fingers-length-incr
head/head-oval head-scale-horiz-more head-scale-depth-more head-scale-vert-more head-age-less head-round head-diamond
forehead/forehead-scale-vert-less forehead-nubian-more eyebrows/eyebrows-trans-depth-less eyebrows-angle-up
eyes/l-eye-size-big l-eye-height2-max l-eye-height3-max l-eye-corner2-up l-eye-corner1-down l-eye-move-down l-eye-bag-min l-eye-eyefold-convex
l-eye-eyefold-down l-eye-epicanthus-in
nose/nose-scale-horiz-decr nose-scale-vert-decr nose-scale-depth-decr nose-width2-min nose-point-up nose-point-width-less nose-curve-concave
nose-nostril-width-min nose-volume-point nose-volume-potato nose-hump-morehump
mouth/mouth-scale-horiz-decr mouth-upperlip-volume-inflate mouth-lowerlip-volume-inflate mouth-angles-up mouth-cupidsbow-incr mouth-trans-up
mouth-dimples-in mouth-upperlip-height-max mouth-lowerlip-height-max
chin/chin-width-min chin-height-min chin-triangle chin-bones-in chin-jaw-drop-less chin-prominent-more
cheek/l-cheek-volume-inflate l-cheek-bones-out l-cheek-trans-vert-up l-cheek-inner-inflate
expression/units/caucasian/mouth-corner-puller mouth-part-later mouth-pursing mouth-protusion mouth-open mouth-compression
eye-left-slit eye-right-slit eye-left-closure eye-right-closure eye-left-opened-up eye-right-opened-up
eyebrows-left-up eyebrows-right-up eyebrows-left-inner-up eyebrows-right-inner-up eyebrows-left-extern-up eyebrows-right-extern-up
eyebrows-left-down eyebrows-right-down
"""


def wanted():
    """Full names: a word without a folder lies beside the one before it."""
    folder, names = "", []
    for word in TARGETS.split():
        top = word.split("/")[0]
        if "/" in word and not (folder == "macrodetails/" and top in ("proportions", "height")):
            folder, word = word[:word.rindex("/") + 1], word[word.rindex("/") + 1:]
        names.append(folder + word)
    return sorted({side for name in names for side in ((name, name.replace("/l-", "/r-")) if "/l-" in name else (name,))})


def text(value):
    data = value.encode()
    assert len(data) < 128
    return bytes([len(data)]) + data


def shorts(values, kind="H"):
    data = array.array(kind, values)
    if sys.byteorder == "big":
        data.byteswap()
    return data.tobytes()


def main(package, out):
    read = lambda name: json.load(open(os.path.join(package, name), encoding="utf-8"))
    model, rig = read("public/data/models/human_full_size.json"), read("src/json/rigs/default.json")
    coordinates, faces = model["vertices"], model["faces"]
    count = len(coordinates) // 3
    data = [struct.pack("<H", count), shorts([round(c * 2000) for c in coordinates], "h")]

    materials = [material["DbgName"] for material in model["materials"]]
    data.append(struct.pack("<H", len(PARTS)))
    for part in PARTS:  # records of 10 numbers: 11, four corners, material, four UVs
        corners = [c for i in range(0, len(faces), 10) if faces[i + 5] == materials.index(part) for c in faces[i + 1:i + 5]]
        data += [text(part), struct.pack("<H", len(corners) // 4), shorts(corners)]

    names = sorted(rig["bones"])
    data.append(struct.pack("<H", len(names)))
    for name in names:
        joint = rig["joints"][rig["bones"][name]["head"]]
        data += [text(name), struct.pack("<H", len(joint)), shorts(joint)]
    nodes = [bone["name"] for bone in model["bones"]]
    number = [names.index(node[:-8]) if node.endswith("____head") else 0 for node in nodes]
    data += [bytes(number[i] for i in model["skinIndices"]), bytes(round(w * 255) for w in model["skinWeights"])]

    known = {name[len("data/targets/"):-len(".target")]: i for i, name in enumerate(sorted(read("src/json/targets/target-list.json")["targets"]))}
    data.append(struct.pack("<H", len(wanted())))
    with open(os.path.join(package, "public/data/targets/targets.bin"), "rb") as file:
        for name in wanted():
            file.seek(known[name] * count * 6)
            deltas = array.array("h", file.read(count * 6))
            moved = [i for i in range(count) if any(deltas[3 * i:3 * i + 3])]
            data += [text(name), struct.pack("<H", len(moved)), shorts(b - a for a, b in zip([0] + moved, moved))]
            data += [shorts((deltas[3 * i + axis] for i in moved), "h") for axis in range(3)]
    with open(out, "wb") as file:
        file.write(gzip.compress(b"".join(data), 9, mtime=0))
    print(f"{len(wanted())} shapes, {os.path.getsize(out) / 1e6:.2f} MB")


if __name__ == "__main__":
    main(*sys.argv[1:3])
