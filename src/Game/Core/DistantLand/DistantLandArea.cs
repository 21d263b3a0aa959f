/*
 * Builds the area's world scene as one new object holding only DistantLand.
 */
namespace Tamberlyn.Game;

sealed class DistantLandArea : GameArea
{
    public override void BuildWorldScene() => new SceneObject(nameof(DistantLand)).Add<DistantLand>();
}
