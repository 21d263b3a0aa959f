namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>Everything that screens are made of. Borders.yaml, beside the images, tells how they stretch.</summary>
static class InterfaceSprites
{
    public static SpriteCatalog All()
    {
        var catalog = new SpriteCatalog();
        Frames.AddTo(catalog);
        Signs.AddTo(catalog);
        Meters.AddTo(catalog);
        Controls.AddTo(catalog);
        HudSprites.AddTo(catalog);
        return catalog;
    }
}
