using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The colours, sizes and pictures that all screens share, from assets/Interface/theme.yaml. Sizes are in units of a canvas of 1920 x 1080.
/// </summary>
public sealed class Theme
{
    static Theme? current;

    /// <summary>How a picture is cut: borders (left, bottom, right, top) and the free rim around it, in its own pixels.</summary>
    public sealed class Picture
    {
        public float[] border = [0, 0, 0, 0];
        public float rim;
    }

    public static Theme Current => current ??= Load();

    // Surfaces.
    public Color panel = new(0.17f, 0.20f, 0.25f);
    public Color card = new(0.23f, 0.27f, 0.33f);
    public Color field = new(0.12f, 0.14f, 0.18f);
    public Color backdrop = new(0.05f, 0.07f, 0.10f, 0.6f);

    // Writing.
    public Color text = new(0.96f, 0.94f, 0.89f);
    public Color textMuted = new(0.68f, 0.72f, 0.76f);
    public Color textDark = new(0.16f, 0.18f, 0.21f);

    // Things to press.
    public Color accent = new(0.42f, 0.70f, 0.31f);
    public Color neutral = new(0.36f, 0.43f, 0.51f);
    public Color danger = new(0.85f, 0.38f, 0.31f);
    public Color gold = new(0.94f, 0.70f, 0.26f);

    public float titleSize = 44;
    public float headingSize = 32;
    public float textSize = 26;
    public float smallSize = 21;

    public float spacing = 16;
    public float padding = 32;
    public float controlHeight = 64;

    /// <summary>Units of the canvas for one pixel of the theme's pictures; they are drawn finer than they are shown.</summary>
    public float pictureScale = 0.5f;

    public Dictionary<string, Picture> pictures = [];

    readonly Dictionary<string, Sprite?> sprites = [];

    /// <summary>A picture of the theme by name, or null when the file is missing; controls then show plain colours.</summary>
    public Sprite? Sprite(string name)
    {
        if (sprites.TryGetValue(name, out var known))
            return known;
        var texture = Assets.Load<Texture2D>("Textures/Interface/" + name);
        if (texture is null)
        {
            Log.Warning($"The interface picture '{name}' is missing");
            return sprites[name] = null;
        }
        texture.IsPoint = false;
        texture.Wrap = TextureWrap.Clamp;
        var border = pictures.TryGetValue(name, out var picture) ? new Vector4(picture.border) : default;
        return sprites[name] = new Sprite(texture, border: border) { Name = name };
    }

    /// <summary>How far the picture reaches beyond its rectangle: room for shadows and glows.</summary>
    public float Rim(string name) => pictures.TryGetValue(name, out var picture) ? picture.rim * pictureScale : 0;

    static Theme Load()
    {
        var theme = new Theme();
        if (Assets.FindFile("Interface/theme", ".yaml") is not { } file)
            return theme;
        var data = DataNode.Load(file);
        DataReader.Fill(theme, data, nameof(pictures));
        foreach (var (name, value) in data[nameof(pictures)]?.Entries ?? [])
            theme.pictures[name] = DataReader.Read<Picture>(value);
        return theme;
    }
}
