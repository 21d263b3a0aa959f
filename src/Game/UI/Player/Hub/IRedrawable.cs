namespace Tamberlyn.Game;

/// <summary>A window that shows the player's containers. The hub redraws it when they change.</summary>
public interface IRedrawable
{
    void TryRedraw();
}
