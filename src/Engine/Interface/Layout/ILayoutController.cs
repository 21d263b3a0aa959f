namespace Tamberlyn.Engine;

/// <summary>Sets sizes and positions. Layout runs top-down in two passes: all widths, then all heights.</summary>
public interface ILayoutController
{
    void SetHorizontal();
    void SetVertical();
}
