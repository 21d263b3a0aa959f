/*
 * Dresses the player by script and by equipment slots, then checks which textures end up on top,
 * using their order among the skinned meshes of the player's figure.
 */
namespace Tamberlyn.Game.Tests.Core.Player.Avatar;

public class ArmorLookTests : SurvivalTest
{
    [Fact]
    public void A_hat_is_worn_over_a_helmet_and_armor_over_the_other_clothes()
    {
        EnterSurvival();
        Drive("wear hat_crown\nwear shirt_sailor");
        foreach (var name in (string[])["helmetIron", "cuirassIron"])
        {
            var piece = CreateSlot(name);
            Local.Equipment.Update(piece, Equipment.GetIndexForAutoPlace(piece.baseData));
        }
        RunFrames(2);

        // Later layers are drawn over earlier ones.
        var layers = Player.renderData.Figure.SceneObject.GetAllInChildren<SkinnedMeshRenderer>().Select(static layer => layer.Material!.MainTexture).ToList();
        // A texture that no layer uses gives -1, so the lower bound of 0 below also proves that
        // the covered piece is there.
        int Find(string name) => layers.LastIndexOf(Assets.Load<Texture2D>($"Textures/Looks/{name}"));
        Assert.InRange(Find("Armor/MetalHead"), 0, Find("Hat/crown") - 1);
        Assert.InRange(Find("Shirt/sailor"), 0, Find("Armor/MetalArmor") - 1);
    }
}
