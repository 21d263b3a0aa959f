namespace Tamberlyn.Game;

/// <summary>A segmented bar that shows as many segments as its value fills.</summary>
public sealed class FillArea : Component
{
    public Image[] images = [];

    /// <summary>Between 0 and 1.</summary>
    public void SetValue(float percent)
    {
        var visibleCount = Math.Clamp((int)(images.Length * percent), 0, images.Length);
        for (var i = 0; i < images.Length; i++)
            images[i].Enabled = i < visibleCount;
    }
}
