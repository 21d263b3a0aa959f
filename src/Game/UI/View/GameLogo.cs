namespace Tamberlyn.Game;

/// <summary>Adds the game's logo at the top of a screen.</summary>
static class GameLogo
{
    const float Width = 860;

    public static Image Add(Transform parent)
    {
        var logo = Ui.Icon(parent, "logo");
        var size = logo.Rect.SizeDelta;
        logo.Rect.Pin(new(0.5f, 1), new(0, -80), size * (Width / size.X));
        return logo;
    }
}
