namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>Everything that screens are made of. Borders.yaml, beside the images, tells how they stretch.</summary>
static class InterfaceSprites
{
    public static SpriteCatalog All()
    {
        var book = new SpriteCatalog();
        Frames.AddTo(book);
        Signs.AddTo(book);
        Meters.AddTo(book);
        Controls.AddTo(book);
        HudSprites.AddTo(book);
        return book;
    }
}
