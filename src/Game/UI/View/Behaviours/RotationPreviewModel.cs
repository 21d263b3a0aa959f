namespace Tamberlyn.Game;

/// <summary>Rotates a model by dragging, one degree per pixel.</summary>
public sealed class RotationPreviewModel : Component, IDrag
{
    public Transform model = null!;

    public void OnDrag(PointerEvent pointer) => model.LocalEuler -= new Vector3(0, pointer.Delta.X, 0);
}
