namespace Tamberlyn.Game;

/// <summary>A bar of separate pieces, of which the first ones are shown.</summary>
public sealed class FillArea : Component
{
    public Image[] images = [];

    /// <summary>Between 0 and 1.</summary>
    public void SetValue(float percent)
    {
        var shown = Math.Clamp((int)(images.Length * percent), 0, images.Length);
        for (var i = 0; i < images.Length; i++)
            images[i].Enabled = i < shown;
    }
}
