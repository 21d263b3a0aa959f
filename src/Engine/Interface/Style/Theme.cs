namespace Tamberlyn.Engine;

/// <summary>The colors, sizes and sprites shared by all screens, from assets/Interface/theme.yaml. Sizes are in units of a 1920 x 1080 canvas.</summary>
public sealed class Theme
{
    const string SpriteFolder = "Textures/Interface/";
    static Theme? current;
    readonly Dictionary<string, Sprite?> sprites = [];

    public static Theme Current => current ??= Load();

    public Color text = new(0.97f, 0.95f, 0.90f);
    public Color textMuted = new(0.64f, 0.69f, 0.80f);
    public Color textDark = new(0.15f, 0.17f, 0.25f);
    public Color backdrop = new(0.05f, 0.07f, 0.12f, 0.6f);

    public Color green = new(0.39f, 0.71f, 0.29f);
    public Color blue = new(0.29f, 0.60f, 0.88f);
    public Color red = new(0.85f, 0.35f, 0.31f);
    public Color gold = new(0.95f, 0.72f, 0.29f);

    public float titleSize = 44;
    public float headingSize = 32;
    public float textSize = 26;
    public float smallSize = 21;

    public float spacing = 16;
    public float padding = 28;
    public float controlHeight = 64;

    /// <summary>Canvas units per sprite pixel.</summary>
    public float pixel = 2;

    /// <summary>Returns a UI sprite by name, or null if the file is missing; the image then shows a plain color.</summary>
    public Sprite? Sprite(string name)
    {
        if (sprites.TryGetValue(name, out var cached))
            return cached;
        var sprite = Assets.Load<Sprite>(SpriteFolder + name);
        if (sprite is null)
            Log.Warning($"The sprite '{SpriteFolder}{name}' is missing");
        else
            sprite.Texture.Wrap = TextureWrap.Clamp;
        return sprites[name] = sprite;
    }

    static Theme Load()
    {
        var theme = new Theme();
        if (Assets.FindFile("Interface/theme", ".yaml") is { } file)
            DataReader.Fill(theme, DataNode.Load(file));
        return theme;
    }
}
