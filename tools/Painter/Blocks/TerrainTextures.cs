/*
 * Paints the natural blocks into a TextureSet: ground, trees, rocks, and then each ore together
 * with the block made of it. Paint runs the three groups, and PaintRocks hands its finished stone
 * on to PaintOres, which sets pieces of ore into copies of it. A block's name mostly doubles as
 * the seed of its brush, so renaming a block can change its pattern as well as its file name. The
 * set refuses a name it already holds, so a repeated block, or a second Paint into the same set,
 * throws.
 */
namespace Tamberlyn.Painter;

/// <summary>Everything a landscape is made of, from the grass down to the bedrock.</summary>
public static class TerrainTextures
{
    public static void Paint(TextureSet textures)
    {
        PaintGround(textures);
        PaintTrees(textures);
        PaintRocks(textures);
    }

    static void PaintGround(TextureSet textures)
    {
        // One bitmap serves as plain dirt and as the side or bottom of other soil blocks, so a
        // change made to it in place would show in all of them.
        var soil = Ground.Soil("dirt", Palette.Soil);
        textures.One("dirt", soil);
        textures.Three("dirtCult", Ground.Furrows("dirtCult", Palette.TilledSoil), soil, soil);
        textures.One("sand", Ground.Sand("sand", Palette.Sand));
        textures.One("gravel", Ground.Pebbles("gravel", 34, Palette.Stone, Palette.Stone, Palette.Limestone.Blend(Palette.Stone, 0.5f), Palette.Granite.Blend(Palette.Stone, 0.5f)));
        textures.One("clay", Ground.Soil("clay", Palette.Clay, 5, 0));
        textures.One("snow", Ground.Snow("snow", Palette.Snow));
        // Seed and ramp are those of the snow block, so both show the same snow from above; only
        // the side is seeded with dirtSnow.
        textures.Three("dirtSnow", Ground.Snow("snow", Palette.Snow), Ground.SnowySide("dirtSnow", soil, Palette.Snow), soil);

        foreach (var (name, cover) in new[]
        {
            ("dirtGrassGreen", Palette.Grass), ("dirtGrassGreenLight", Palette.GrassLight), ("dirtGrassGreenDark", Palette.GrassDark),
            ("dirtGrassYellow", Palette.GrassYellow), ("dirtGrassYellowLight", Palette.GrassYellowLight), ("dirtGrassYellowDark", Palette.GrassYellowDark),
        })
            textures.Three(name, Ground.Meadow(name, cover), Ground.GrassySide(name, soil, cover), soil);
    }

    static void PaintTrees(TextureSet textures)
    {
        // The kind of leaf sets the density as well as the shape: Crown divides 1200 by length,
        // width and leaves per sprig. Broad gives 1200 / (5.5 * 3.2 * 4), about 17 sprigs, and
        // Small about 34, before each layer takes its share.
        foreach (var (name, ramp, leaves) in new[]
        {
            ("leafGreen", Palette.Grass, LeafKind.Broad), ("leafGreenLight", Palette.GrassLight, LeafKind.Small), ("leafGreenDark", Palette.GrassDark, LeafKind.Needles),
            ("leafYellow", Palette.GoldenLeaves, LeafKind.Lobed), ("leafYellowLight", Palette.GrassYellowLight, LeafKind.Narrow), ("leafYellowDark", Palette.GrassYellowDark, LeafKind.Broad),
        })
            textures.One(name, Foliage.Crown(name, ramp, leaves));

        foreach (var (tree, wood, bark, trunk) in new[]
        {
            ("Birch", Palette.Birch, Palette.BirchBark, Timber.PaperBark("Birch", Palette.BirchBark, Palette.DarkOakBark)),
            ("Oak", Palette.Oak, Palette.OakBark, Timber.Bark("Oak", Palette.OakBark)),
            ("Spruce", Palette.Spruce, Palette.SpruceBark, Timber.ScaleBark("Spruce", Palette.SpruceBark)),
            ("Tropical", Palette.Tropical, Palette.TropicalBark, Timber.RingBark("Tropical", Palette.TropicalBark)),
            ("Acacia", Palette.Acacia, Palette.AcaciaBark, Timber.Bark("Acacia", Palette.AcaciaBark, 5, 4, 10)),
            ("DarkOak", Palette.DarkOak, Palette.DarkOakBark, Timber.Bark("DarkOak", Palette.DarkOakBark, 8, 1.2f, 3)),
        })
        {
            var end = Timber.Rings(tree, wood, bark);
            textures.Three("wood" + tree, end, trunk, end);
            textures.One("plank" + tree, Timber.Boards(tree, wood));
        }
    }

    static void PaintRocks(TextureSet textures)
    {
        // Kept in a variable because the ores need it too. Ore.In draws on a copy, so the plain
        // stone stays free of ore.
        var stone = Rock.Stone("stone", Palette.Stone);
        textures.One("stone", stone);
        textures.One("limestone", Rock.Stone("limestone", Palette.Limestone, 2, 8, 6));
        textures.One("granite", Rock.Speckled("granite", Palette.Granite, Palette.Limestone.Blend(Palette.Granite, 0.45f), 26));
        textures.One("diorite", Rock.Speckled("diorite", Palette.Diorite, Palette.Stone, 22));
        textures.One("andesite", Rock.Speckled("andesite", Palette.Andesite, Palette.Diorite.Blend(Palette.Andesite, 0.55f), 12));
        textures.One("bedrock", Rock.Plates("bedrock", Palette.Bedrock, 18));
        PaintOres(textures, stone);
    }

    static void PaintOres(TextureSet textures, Bitmap stone)
    {
        // Whole shores of lava consist of obsidian, so it is a rock of its own and not an ore in stone.
        // A metal that looks like the rock around it, above all by torch light, has stronger colors there than as a block.
        void Add(string name, string hexes, string large, string small, Ramp? inRock = null, Bitmap? rock = null)
        {
            var ramp = Ramp.Of(hexes);
            // A rock passed in replaces the whole ore image: Ore.In does not run, and inRock and
            // small go unused. Otherwise inRock colors only the pieces in stone, as for Iron,
            // whose block keeps the greyer ramp made from hexes.
            textures.One("ore" + name, rock ?? Ore.In(stone, name, inRock ?? ramp, large, small));
            // The text of the large picture itself selects the look of the block, so the Ore
            // constants named here must stay different from each other. Nugget and Flake fall
            // through to plates.
            textures.One("block" + name, large switch
            {
                Ore.Crystal or Ore.Prism => Treasure.Gem(ramp),
                Ore.Lump => Treasure.Lumps(name, ramp),
                _ => Treasure.Plate(ramp),
            });
        }

        Add("Coal", "#14121c #22202c #33313e #474552 #63616c #8b8991", Ore.Lump, Ore.SmallLump);
        Add("Copper", "#542722 #8c3f2b #bd5f36 #da7d46 #f0a266 #ffcf9c", Ore.Nugget, Ore.SmallNugget);
        Add("Iron", "#4b4644 #757069 #99938d #b3aca6 #cbc6c0 #ece9e4", Ore.Flake, Ore.SmallFlake, Ramp.Of("#4d3a3c #86655a #b68f78 #d4b197 #e9cdb5 #fceadb"));
        Add("Silver", "#3c4a6e #6d81a6 #a3b6d2 #c8d7e8 #e4eef7 #ffffff", Ore.Nugget, Ore.SmallNugget);
        Add("Gold", "#6b3a17 #a8691d #dc9b26 #f7c235 #ffde62 #fff6b8", Ore.Nugget, Ore.SmallNugget);
        Add("Paladius", "#4a2350 #7f3d7c #b360a0 #d685bd #eeacd4 #ffdff0", Ore.Flake, Ore.SmallFlake);
        Add("Platinum", "#2f5551 #568a80 #8abcae #b2dbcd #d3efe4 #f5fffa", Ore.Flake, Ore.SmallFlake, Ramp.Of("#235a50 #3f9482 #6dc3ac #9ce0ca #c6f4e4 #f5fffa"));
        Add("Titanium", "#1f2a4c #364a7c #5872a8 #7c98c8 #a6c0e4 #dbebff", Ore.Flake, Ore.SmallFlake, Ramp.Of("#1c2a55 #31498c #4f72bc #7299dc #a0c0f2 #e4f0ff"));
        // Neither lump picture has a 5, the digit of this ramp's yellow last shade, so the ore in
        // stone stays blue.
        Add("LapisLazuli", "#151d5c #1f3295 #2b4cc4 #4470de #719bee #ffe27a", Ore.Lump, Ore.SmallLump);
        Add("Emerald", "#0d4630 #14743f #1fa04f #3bc766 #7fe68d #dcffd2", Ore.Crystal, Ore.SmallCrystal);
        Add("Amethyst", "#35155f #5a2a94 #8244c2 #a76be0 #cd9ff2 #f6e2ff", Ore.Prism, Ore.SmallCrystal);
        Add("Topaz", "#7a3510 #b85a12 #e6851c #fba834 #ffcb6b #fff0c2", Ore.Crystal, Ore.SmallCrystal);
        Add("Garnet", "#38101e #601626 #8a2030 #ad3340 #cd5f5c #f2a595", Ore.Prism, Ore.SmallCrystal);
        Add("Ruby", "#650d35 #a11345 #d82253 #f44c6c #ff8c96 #ffe0dc", Ore.Crystal, Ore.SmallCrystal);
        Add("Sapphire", "#0f2766 #17469e #2069cc #3f92ea #80c1fa #dff4ff", Ore.Crystal, Ore.SmallCrystal);
        // No prism is drawn into this rock, but large still counts: it makes blockObsidian a gem,
        // in the ramp of the first text.
        Add("Obsidian", "#0b0816 #191128 #2a1d42 #40305f #6c5a92 #b9a8e0", Ore.Prism, Ore.SmallCrystal, rock: Rock.Plates("oreObsidian", Ramp.Of("#0d0a14 #17121f #221b2c #30273c #463b55 #6f6284"), 9));
        Add("Diamond", "#1a5a7a #2b90ad #4cc3d4 #83e4e8 #bff8f4 #ffffff", Ore.Crystal, Ore.SmallCrystal);
    }
}
