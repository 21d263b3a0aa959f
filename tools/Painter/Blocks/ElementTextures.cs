namespace Tamberlyn.Painter;

/// <summary>Water, lava, fire, ice and clouds, with the frames of those that move.</summary>
public static class ElementTextures
{
    const int Frames = 8;

    public static void Paint(TextureSet textures)
    {
        textures.One("water", Water(0));
        textures.One("lava", Lava(0));
        textures.One("fire", Fire(0));
        for (var frame = 0; frame < Frames; frame++)
        {
            textures.Frame("water", frame, Water(frame));
            textures.Frame("lava", frame, Lava(frame));
            textures.Frame("fire", frame, Fire(frame));
        }

        textures.One("ice", Ice());
        textures.One("cloud", Cloud());
    }

    public static Bitmap Water(int frame)
    {
        var waves = Field.Frame("water", 3, 5, frame, Frames);
        return Bitmap.From((x, y) =>
        {
            var height = waves[x, y];
            // Where a wave's back ends, a thin line of light runs along it.
            var crest = height > 0.62f && waves[x, y - 1] <= 0.62f;
            var shade = crest ? 5 : height > 0.62f ? 4 : height > 0.3f ? 3 : 2;
            return Palette.Water[shade].WithAlpha(crest ? 215 : 178);
        });
    }

    static Bitmap Lava(int frame)
    {
        var flow = Field.Frame("lava", 4, 4, frame, Frames);
        return Bitmap.From((x, y) => Palette.Lava[flow.Level(x, y, 0.12f, 0.3f, 0.56f, 0.8f, 0.93f)]);
    }

    public static Bitmap Fire(int frame)
    {
        var image = new Bitmap();
        var random = new SeededRandom("fire");
        // Tongues of flame sway and stretch in their own time; the loop closes after all frames.
        var tongues = Enumerable.Range(0, 9).Select(i => (Foot: 2 + i * 3.5f, Height: random.Between(14, 25) - Math.Abs(i - 4) * 1.5f, Phase: random.Unit(), Turns: random.Between(1, 2))).ToArray();
        for (var layer = 1; layer <= 4; layer++)
            foreach (var (foot, height, phase, turns) in tongues)
            {
                var time = (frame / (float)Frames * turns + phase) * MathF.Tau;
                var tall = (height + 4 * MathF.Sin(time)) * (1.12f - layer * 0.2f);
                for (var step = 0; step < tall; step++)
                {
                    var way = step / tall;
                    var half = (4.4f - layer * 0.85f) * MathF.Pow(1 - way, 0.7f);
                    var middle = foot + 2.4f * way * MathF.Sin(time + way * 2.6f);
                    for (var x = (int)MathF.Ceiling(middle - half); x <= middle + half; x++)
                        if (x is >= 0 and < 32) image[x, 31 - step] = Palette.Flame[layer];
                }
            }

        // Sparks rise above the flames.
        for (var spark = 0; spark < 3; spark++)
            image[6 + spark * 9 + frame % 3, 31 - (16 + spark * 5 + frame * 2) % 30] = Palette.Flame[4];
        return image;
    }

    /// <summary>Large soft billows, which tell a cloud from the even white of snow. The clouds in the sky have the same texture.</summary>
    static Bitmap Cloud()
    {
        var billows = Field.Patches("cloud", 2, 3, 1);
        return Bitmap.From((x, y) => Palette.Cloud[2 + billows.Level(x, y, 0.26f, 0.5f, 0.72f)]);
    }

    static Bitmap Ice()
    {
        var ramp = Palette.Ice;
        var depth = Field.Patches("ice", 4, 4);
        var image = Bitmap.From((x, y) => ramp[2 + depth.Level(x, y, 0.35f, 0.8f)].WithAlpha(225));
        foreach (var (x, y, length, turn) in new[] { (3, 13, 9, -1), (4, 14, 6, -1), (15, 27, 11, -1), (17, 27, 5, -1), (22, 8, 4, -1) })
            for (var i = 0; i < length; i++) image[x + i, y + i * turn] = ramp[5].WithAlpha(240);
        return image;
    }
}
