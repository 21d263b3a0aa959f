namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>Everything that screens are made of. Borders.yaml, beside the pictures, tells how they stretch.</summary>
static class InterfacePictures
{
    public static PictureBook All()
    {
        var book = new PictureBook();
        Frames.AddTo(book);
        Signs.AddTo(book);
        Meters.AddTo(book);
        Controls.AddTo(book);
        HudSprites.AddTo(book);
        return book;
    }
}
