/*
 * Reads visibility from the scene object itself, so no separate flag can disagree.
 */
namespace Tamberlyn.Game;

public sealed partial class InteractionProgressView
{
    public bool isShown => SceneObject.ActiveSelf;
}
