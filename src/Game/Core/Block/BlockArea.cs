/*
 * Registers block assets and the templates of block models and selectors, and offers material
 * animation as a start step that isn't required.
 */
namespace Tamberlyn.Game;

sealed class BlockArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
        [new(StartOrder.MaterialAnimations, "MaterialAnimator.Initialize", MaterialAnimator.Initialize, IsRequired: false)];

    public override void RegisterContent()
    {
        BlockAssets.Register();
        BlockEntity.RegisterTemplate();
        BlockSelector.RegisterTemplate();
    }
}
