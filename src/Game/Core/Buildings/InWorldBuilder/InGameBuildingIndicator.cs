using static Tamberlyn.Game.InGameBuilder;

namespace Tamberlyn.Game;

/// <summary>Shows the box that the in-world builder is about to fill or clear.</summary>
public sealed class InGameBuildingIndicator : Component
{
    /// <summary>A box to be cleared is drawn larger than its blocks.</summary>
    const float DestroyScale = 1.1f;

    static readonly Color buildColor = new(0.35f, 0.85f, 0.35f, 0.25f);
    static readonly Color destroyColor = new(0.95f, 0.25f, 0.2f, 0.25f);

    MarkerBox box = null!;
    InGameBuilderMode _mode;

    /// <summary>Builds the indicator, hidden.</summary>
    public static InGameBuildingIndicator Build(Transform parent)
    {
        var indicator = new SceneObject(nameof(InGameBuildingIndicator), parent).Add<InGameBuildingIndicator>();
        indicator.Hide();
        indicator.box = MarkerBox.Build("Box", indicator.Transform, buildColor);
        return indicator;
    }

    public void MoveTo(Vector3 position) => Transform.Position = position;

    public void Resize(Vector3 size) => Transform.LocalScale = size;

    /// <summary>Covers the box between two cells.</summary>
    public void Span(Vector3 start, Vector3 end)
    {
        MoveTo((start + end) / 2);
        Resize((Vector3.Abs(start - end) + Vector3.One) * (_mode == InGameBuilderMode.DestroyMultiple ? DestroyScale : 1));
    }

    public void SetMode(InGameBuilderMode mode)
    {
        if (mode == _mode)
            return;
        _mode = mode;
        box.Color = mode == InGameBuilderMode.DestroyMultiple ? destroyColor : buildColor;
        box.SceneObject.SetActive(mode != InGameBuilderMode.Standard);
    }
}
