namespace Tamberlyn.Game;

/// <summary>Turns a model with the pointer, a degree for each pixel.</summary>
public sealed class RotationPreviewModel : Component, IDrag
{
    public Transform model = null!;

    public void OnDrag(PointerEvent pointer) => model.LocalEuler -= new Vector3(0, pointer.Delta.X, 0);
}
