/*
 * Builds the sky's object tree and hands its parts to the components that run it. Build makes the
 * materials first, because the disc and star helpers take them as arguments. The renderers and
 * both material sets go to VisualSystem, which switches between the sets with bloom, while
 * SkyBoxEntity gets the pivots, stars and light that it drives. The sun and moon hang from a
 * tilted axis, but the stars hang from the root, so they neither tilt nor turn.
 */
namespace Tamberlyn.Game;

/// <summary>Creates the world scene's sky objects and their materials.</summary>
static class SkyBuilder
{
    /// <summary>Distance of the sun, moon and stars from the player, in blocks. It is within the camera's far plane.</summary>
    const float Distance = 600;

    /// <summary>Tilt of the axis that the sun and moon turn around, in degrees.</summary>
    const float Latitude = 42;

    /// <summary>Shifts their paths towards the pole, in degrees, so that each is up for 13.5 hours.</summary>
    const float Declination = 12.3f;

    const int AnimatedStars = 24;

    public static void Build()
    {
        var root = new SceneObject("Sky").Transform;
        var axis = new SceneObject("Axis", root).Transform;
        // Leans the x axis of both pivots, so that SkyBoxEntity only has to set their local x
        // rotation.
        axis.LocalEuler = new(0, 0, Latitude);
        var visuals = VisualSystem.Instance;
        CreateMaterials(visuals);
        visuals.sunMR = AddDisc("Sun", axis, size: 0.42f, visuals.normalSunMaterial);
        visuals.moonMR = AddDisc("Moon", axis, size: 0.36f, visuals.normalMoonMaterial);
        var field = new StarField();
        var stars = new SceneObject("Stars", root);
        stars.Transform.LocalScale = new(Distance);
        visuals.starsMR = AddRenderer(stars, field.CreateMesh(), visuals.normalStarsMaterial);
        visuals.starsController = stars.Add<StarsController>();
        // These directions come from the same seeded generator as the mesh, so they depend on
        // CreateMesh having run first. A height of 0.3 is 180 blocks up, so a fall of about 1.5 *
        // 60 * 0.9 = 81 blocks ends above the horizon.
        visuals.starsController._stars = [.. Enumerable.Range(0, AnimatedStars).Select(_ => AddStar(stars.Transform, field.PickDirection(minHeight: 0.3f), visuals.normalStarsMaterial))];

        var sky = root.SceneObject.Add<SkyBoxEntity>();
        sky.data = SkyData.Load();
        sky.lightGradient = sky.data.Light;
        // The parent is the pivot that turns; SkyBoxEntity.OnStart takes the disc from it as its
        // first child.
        sky.sun = visuals.sunMR.Transform.Parent!.SceneObject;
        sky.moon = visuals.moonMR.Transform.Parent!.SceneObject;
        sky.stars = stars;
        sky.directionalLight = new SceneObject("Light", root).Transform;
    }

    static void CreateMaterials(VisualSystem visuals)
    {
        visuals.normalSunMaterial = CreateDiscMaterial("sun", halo: new(1, 0.95f, 0.75f, 0.95f), nearHorizon: new(1, 0.84f, 0.66f), intensity: 2.1f);
        visuals.normalMoonMaterial = CreateDiscMaterial("moon", halo: new(0.6f, 0.72f, 1, 0.45f), nearHorizon: new(1, 0.9f, 0.78f), intensity: 1);
        visuals.normalMoonMaterial.SetFloat("_Fading", 1);
        visuals.normalStarsMaterial = new Material(Shader.Find("Stars"));
        visuals.normalStarsMaterial.SetFloat("_Intensity", 1.3f);
        visuals.normalTorchMaterial = new Material(Shader.Find("LoopingGlow"));
        visuals.normalTorchMaterial.SetFloat("_Intensity", 1);
        // Brighten multiplies the intensity its source has at this moment, so the normal materials
        // must have theirs set before.
        visuals.ppTorchMaterial = Brighten(visuals.normalTorchMaterial, 1.8f);
        visuals.ppSunMaterial = Brighten(visuals.normalSunMaterial, 1.15f);
        visuals.ppMoonMaterial = Brighten(visuals.normalMoonMaterial, 1.08f);
        visuals.ppStarsMaterial = Brighten(visuals.normalStarsMaterial, 1.2f);
    }

    static Material CreateDiscMaterial(string texture, Color halo, Color nearHorizon, float intensity)
    {
        var material = new Material(Shader.Find("SkyDisc"), texture) { MainTexture = Texture2D.Find($"Textures/Effects/{texture}") };
        material.SetColor("_HaloColor", halo);
        material.SetColor("_LowColor", nearHorizon);
        material.SetFloat("_Intensity", intensity);
        return material;
    }

    static Material Brighten(Material source, float factor)
    {
        // Changes a copy, so that the normal material keeps its intensity: the sun's 2.1 becomes
        // 2.1 * 1.15 = 2.415 here.
        var material = source.Copy();
        material.SetFloat("_Intensity", source.GetFloat("_Intensity") * factor);
        return material;
    }

    /// <param name="size">The width of the quad, halo included, as a fraction of its distance.</param>
    static MeshRenderer AddDisc(string name, Transform axis, float size, Material material)
    {
        var disc = new SceneObject("Disc", new SceneObject(name, axis).Transform);
        disc.Transform.LocalEuler = new(0, Declination, 0);
        // The disc lies along its own forward direction, which SunDirection and AimLight rely on.
        // About 128 of the 600 blocks are along the pivot's x axis; turning the pivot leaves that
        // part unchanged, which shifts the whole path sideways.
        disc.Transform.LocalPosition = Vector3.Transform(Vector3.UnitZ * Distance, disc.Transform.LocalRotation);
        disc.Transform.LocalScale = new(size * Distance);
        return AddRenderer(disc, PrimitiveMeshes.Quad, material);
    }

    static StarEntity AddStar(Transform field, Vector3 direction, Material material)
    {
        var star = new SceneObject("Star", field);
        star.Transform.LocalPosition = direction;
        star.Transform.LocalRotation = Angles.LookRotation(direction, Vector3.UnitY);
        star.Transform.LocalScale = new(0.012f);
        AddRenderer(star, PrimitiveMeshes.Quad, material);
        var trail = new SceneObject("Trail", star.Transform).Add<ParticleSystem>();
        trail.PlayOnEnable = false;
        trail.Stop(clear: true);
        trail.SharedMaterial = material;
        trail.Shape = ParticleShape.Point;
        // At 0.5 seconds of life this makes about 60 particles at a time, below the limit of 80.
        trail.EmissionRate = 120;
        trail.MaxParticles = 80;
        trail.Lifetime = 0.5f;
        trail.Speed = 0;
        trail.Size = 0.01f * Distance;
        trail.SizeOverLife = new Curve((0, 1), (1, 0.3f));
        trail.ColorOverLife = new Gradient((0, Color.White), (1, new(0.5f, 0.7f, 1, 0)));
        // Added last, because StarEntity.OnCreate caches the position and scale and looks up the
        // renderer and the trail.
        return star.Add<StarEntity>();
    }

    static MeshRenderer AddRenderer(SceneObject target, Mesh mesh, Material material)
    {
        target.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = target.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        renderer.CastShadows = false;
        return renderer;
    }
}
