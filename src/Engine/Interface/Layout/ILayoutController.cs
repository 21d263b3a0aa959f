namespace Tamberlyn.Engine;

/// <summary>Sets sizes and places: first all widths from the top down, then all heights.</summary>
public interface ILayoutController
{
    void SetHorizontal();
    void SetVertical();
}
