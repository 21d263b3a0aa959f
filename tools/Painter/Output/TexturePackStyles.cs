using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Painter;

/// <summary>The texture packs. Each is a filter over the default block textures.</summary>
public static class TexturePackStyles
{
    /// <summary>The filters by pack name. They receive a texture's name and pixels.</summary>
    public static readonly (string Name, Func<string, Bitmap, Bitmap> Restyle)[] All =
    [
        (PastelStyle.Name, (_, texture) => PastelStyle.Restyle(texture)),
        ("Autumn", (name, texture) => Recolor(texture, color => IsFoliage(name, color)
            ? IsLeaves(name) ? new Lch(color.Lightness + 0.07, color.Chroma * 1.1 + 0.03, 28 + LeavesOf(name).Sum(letter => letter) % 4 * 14) : new Lch(color.Lightness + 0.03, color.Chroma * 0.7, 92)
            : color with { Hue = Lch.Turn(color.Hue, 55, 8) })),
        ("Frost", (name, texture) => Recolor(texture, color => IsFoliage(name, color)
            ? IsLeaves(name) ? new Lch(0.42 + color.Lightness * 0.75, 0.045, 215) : new Lch(0.76 + color.Lightness * 0.3, 0.018, 240)
            : new Lch(color.Lightness + 0.03, color.Chroma * 0.75, Lch.Turn(color.Hue, 250, 10)))),
        ("Candy", (name, texture) => Recolor(PastelStyle.Calm(texture), color => IsFoliage(name, color)
            ? IsLeaves(name) ? new Lch(0.38 + color.Lightness * 0.72, 0.13, 350) : new Lch(0.4 + color.Lightness * 0.66, 0.1, 172)
            : color.Chroma < 0.035 ? new Lch(0.22 + color.Lightness * 0.78, 0.06, 305)
            : new Lch(0.1 + color.Lightness * 0.9, color.Chroma * 1.15, Lch.Turn(color.Hue, 10, 18)))),
        ("Comic", (_, texture) => Outline(Recolor(PastelStyle.Calm(PastelStyle.Calm(texture)), color =>
            new Lch(Math.Round(color.Lightness * 9) / 9 + 0.04, color.Chroma * 1.35, color.Hue)))),
        ("Retro", (_, texture) => Recolor(Bitmap.From((x, y) => texture[x / 4 * 4 + 1, y / 4 * 4 + 1], texture.Width, texture.Height), color =>
            new Lch(Math.Round((color.Lightness - 0.55) * 1.15 * 12) / 12 + 0.57, color.Chroma * 1.3, Math.Round(color.Hue / 20) * 20))),
    ];

    /// <summary>The first words of the names of blocks that keep their color when the meadows change theirs: a recolored emerald would pass for gold.</summary>
    static readonly string[] Minerals = ["ore", "block", "brick", "glass", "Galacxy"];

    static bool IsFoliage(string name, Lch color) => LeavesOf(name).StartsWith("leaf", StringComparison.Ordinal)
        || color is { Hue: > 105 and < 185, Chroma: > 0.03 } && !Array.Exists(Minerals, mineral => name.StartsWith(mineral, StringComparison.Ordinal));

    static bool IsLeaves(string name) => LeavesOf(name).Contains("leaf", StringComparison.Ordinal) || name.Contains("Leaves", StringComparison.Ordinal);

    /// <summary>Large bushes consist of leaves and of loose twigs around them, which have to match.</summary>
    static string LeavesOf(string name) => name.StartsWith("bushGreen", StringComparison.Ordinal) || name.StartsWith("bushYellow", StringComparison.Ordinal) ? "leaf" + name["bush".Length..] : name;

    static Bitmap Recolor(Bitmap texture, Func<Lch, Lch> filter) => texture.Map(pixel => Rgba.From(filter(Lch.From(pixel.ToColor())).ToColor()) with { A = pixel.A });

    /// <summary>Darkens the border of opaque pixels. Translucent ones, such as water, stay seamless.</summary>
    static Bitmap Outline(Bitmap texture) => Bitmap.From((x, y) =>
        texture[x, y].A == 255 && (x == 0 || y == 0 || x == texture.Width - 1 || y == texture.Height - 1) ? texture[x, y].Scaled(0.45f) : texture[x, y],
        texture.Width, texture.Height);
}
