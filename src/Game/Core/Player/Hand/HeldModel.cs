/*
 * Puts a held thing together under one root object, which carries the pose for first or third
 * person. Build hangs the block or item model, a named tip, and where needed a sparkle or a flame
 * below that root, so they all move with it. GetTip finds the tip again by its name, for the flame
 * here and for the fishing line elsewhere. RegisterContent has to run before Build, which loads
 * the poses and the sparkle by their paths.
 */
namespace Tamberlyn.Game;

/// <summary>Builds the model of a held block or item, with its flame or sparkle. Players, villagers and bots share it.</summary>
public static class HeldModel
{
    const string SparklePath = "Prefabs/Particle/EnchantmentPS";
    const string TipName = "Tip";

    public static void RegisterContent()
    {
        HeldPoses.Register();
        Template.Register(SparklePath, BuildSparkle);
    }

    /// <summary>Throws if a data file is invalid.</summary>
    public static void CheckContent()
    {
        Assets.Load<HeldPoses>(HeldPoses.Path);
        LoopingEffect.Load(TorchInHandsHelper.FlameEffect);
    }

    public static SceneObject Build(BaseData data, bool isEnchanted, Transform holder, bool isFirstPerson)
    {
        // A kind without an entry gets a default one, at the holder's origin with scale 1.
        var poses = HeldPoses.Get(data);
        var pose = isFirstPerson ? poses.first : poses.third;
        var root = new SceneObject(data.Name, holder);
        (root.Transform.LocalPosition, root.Transform.LocalEuler, root.Transform.LocalScale) = (pose.position, pose.rotation, new Vector3(pose.scale));
        var model = SlotModel.Build(data, root.Transform);
        // This shifts the model within the root, so the pose still applies on top.
        if (model.GetInChildren<HitEffect>(includeInactive: true) is { } hitEffect)
            model.Transform.LocalPosition = hitEffect.settings.inHandPrefabOverride;
        new SceneObject(TipName, root.Transform).Transform.LocalPosition = poses.tip;
        // An enchanted block gets no sparkle.
        if (isEnchanted && data is ItemData)
            Assets.Load<Template>(SparklePath)!.Instantiate(root.Transform);
        // Needs the tip from above. Until the caller has set the player with Init, the flame stays
        // lit.
        if (HeldPoses.GetKind(data) == HeldKind.Torch)
            root.Add<TorchInHandsHelper>().AddFlame(GetTip(root));
        // Comes last, when all the parts are attached, so that they can take the holder's layer
        // too.
        RenderLayers.SetLayer(root.Transform, holder.SceneObject.Layer);
        return root;
    }

    /// <summary>The end of a rod or a torch.</summary>
    public static Transform GetTip(SceneObject heldModel) => heldModel.Transform.Find(TipName)!;

    static SceneObject BuildSparkle()
    {
        var root = new SceneObject("Enchantment");
        var sparkle = root.Add<ParticleSystem>();
        // Additive particles would lose their color against the sky.
        sparkle.SharedMaterial = EffectTemplates.GetMaterial("Particle", "Textures/Effects/star");
        (sparkle.Shape, sparkle.ShapeSize, sparkle.IsWorldSpace, sparkle.EmissionRate) = (ParticleShape.Sphere, new Vector3(0.22f), false, 20);
        (sparkle.Speed, sparkle.Size, sparkle.Lifetime, sparkle.Rotation) = (new(0.02f, 0.08f), new(0.06f, 0.11f), new(0.5f, 1), new(0, 360));
        (sparkle.StartColor, sparkle.SizeOverLife) = (new(0.85f, 0.5f, 1), new((0, 0), (0.3f, 1), (1, 0)));
        return root;
    }
}
