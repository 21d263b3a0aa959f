/*
 * Shows a player model on a stage of its own, either drawn into a menu image through a portrait
 * camera or standing in the scene. Both builders create the stage and the layers and then paint
 * the stored look. PreviewRenderedModel changes one aspect of the model at a time, so products
 * tried in turn add up until ResetRendererModel is called. The stage follows this component when
 * it is enabled, disabled or destroyed.
 */
namespace Tamberlyn.Game;

/// <summary>A player model for menus, which wears the stored look and can try products on. It is drawn into an image, and turned by dragging.</summary>
public sealed class PlayerEntityPreview : Component
{
    /// <summary>
    /// In degrees; a half turn would be 180, so the back is seen slightly from the side.
    /// </summary>
    const float BackViewYaw = 150;

    /// <summary>
    /// Owned by this component. It is still null while Add runs in the builders, which is why
    /// OnEnable and OnDisable check for it.
    /// </summary>
    SceneObject stage = null!;
    PlayerRenderData layers = null!;

    public Transform Model => layers.Figure.Transform;

    public static PlayerEntityPreview Build(Transform parent, float size)
    {
        var image = Ui.Rect(parent, "LookPreview").SetLayoutSize(size, size).SceneObject.Add<RawImage>();
        image.RaycastTarget = true;
        var preview = image.SceneObject.Add<PlayerEntityPreview>();
        // The model is outside the canvas, whose scale would otherwise apply to it.
        preview.stage = new SceneObject("LookPreviewStage");
        preview.layers = new PlayerRenderData(preview.stage.Transform);
        preview.layers.SetShader(Shader.Find("Portrait"));
        preview.layers.SetLayer(RenderLayers.LookPreview);
        image.Texture = PortraitCamera.Build("Camera", preview.stage.Transform, RenderLayers.LookPreview).Show();
        image.SceneObject.Add<RotationPreviewModel>().model = preview.layers.Figure.Transform;
        // Keeps the model moving in menus while game time is stopped.
        preview.layers.Figure.Animator!.IgnoresTimeScale = true;
        preview.ResetRendererModel();
        // The image may have been built under an inactive parent, and OnEnable can't have switched
        // the stage before it was assigned. This brings the two into step.
        preview.stage.SetActive(image.SceneObject.ActiveInHierarchy);
        return preview;
    }

    /// <summary>A model that stands on the anchor, for the scene's main camera.</summary>
    public static PlayerEntityPreview BuildInScene(Transform anchor)
    {
        var preview = anchor.SceneObject.Add<PlayerEntityPreview>();
        preview.stage = new SceneObject("Model", anchor);
        preview.layers = new PlayerRenderData(preview.stage.Transform);
        preview.ResetRendererModel();
        return preview;
    }

    /// <summary>Paints the stored look and faces forward.</summary>
    public void ResetRendererModel()
    {
        // Removes a hair color that was tried on. It comes before Paint, so that it can't
        // overwrite what Paint applies.
        RenderUtil.SetColor(layers.hairRenderer, Color.Black);
        layers.Paint(PlayerLook.LoadStored());
        layers.Figure.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>
    /// The wrapper is made for each call with only its model set, so nothing carries over from an
    /// earlier animation.
    /// </summary>
    public void PlayAnimation(string state) => new PlayerEntity.PlayerAnimations { model = layers.Figure.Animator }.Play(state);

    /// <summary>Shows a product without storing it.</summary>
    public void PreviewRenderedModel(CharacterProductData product)
    {
        // A cloak hangs on the back, so the model turns around for it. Other products leave the
        // rotation alone, and ResetRendererModel turns it forward again.
        if (product.itemType == CharacterProductData.ItemType.Clothes && product.clothesType == CharacterProductData.ClothesType.Cloak)
            Model.LocalEuler = new(0, BackViewYaw, 0);
        // An animation wins over the other cases. A hair color tints the hair layer and keeps its
        // texture; what remains replaces the texture of the layer that FindRenderer picks.
        if (product.animation is { } clip)
            PlayAnimation(clip.Name);
        else if (product is { itemType: CharacterProductData.ItemType.Body, bodyPart: CharacterProductData.BodyPart.HairColor })
            RenderUtil.SetColor(layers.hairRenderer, product.color);
        else
            RenderUtil.SetTexture(FindRenderer(product), product.texture);
    }

    protected override void OnEnable() => stage.OrNull()?.SetActive(true);

    protected override void OnDisable() => stage.OrNull()?.SetActive(false);

    /// <summary>
    /// In a menu the stage isn't a child of the image, so it wouldn't be destroyed along with it.
    /// </summary>
    protected override void OnDestroy() => Destroy(stage);

    /// <summary>
    /// Picks the layer by the product's save key. Hair color has no case here, because
    /// PreviewRenderedModel handles it earlier; a key without a layer gives null.
    /// </summary>
    Drawable? FindRenderer(CharacterProductData product) => PlayerSaveUtil.GetKeyItem(product) switch
    {
        PlayerSaveUtil.CURRENT_SKIN_TEXTURE => layers.skinRenderer,
        PlayerSaveUtil.CURRENT_EYES_TEXTURE => layers.eyesRenderer,
        PlayerSaveUtil.CURRENT_HAIR_TEXTURE => layers.hairRenderer,
        PlayerSaveUtil.CURRENT_HAT_TEXTURE => layers.hatRenderer,
        PlayerSaveUtil.CURRENT_SHIRT_TEXTURE => layers.shirtRenderer,
        PlayerSaveUtil.CURRENT_PANTS_TEXTURE => layers.pantsRenderer,
        PlayerSaveUtil.CURRENT_GLOVES_TEXTURE => layers.glovesRenderer,
        PlayerSaveUtil.CURRENT_SHOES_TEXTURE => layers.shoesRenderer,
        PlayerSaveUtil.CURRENT_CLOAK_TEXTURE => layers.cloakRenderer,
        _ => null,
    };
}
