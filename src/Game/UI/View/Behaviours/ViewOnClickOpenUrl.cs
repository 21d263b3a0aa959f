namespace Tamberlyn.Game;

/// <summary>Opens a page in the player's browser.</summary>
public sealed class ViewOnClickOpenUrl : Component, IPointerDown
{
    public string url = "";

    public void OnPointerDown(PointerEvent pointer) => WebUtil.OpenUrl(url);
}
