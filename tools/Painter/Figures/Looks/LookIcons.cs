/*
 * Renders an icon for each look, hair colour and emote, paired with its path of layer and name.
 * All is an iterator, so files are loaded only once it is enumerated. It paints the looks once,
 * then draws each one on the person with suitable layers beneath. The private Draw stacks the
 * layers into one texture and renders only the bones asked for, while emotes show the whole posed
 * figure.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Renders the icons of looks and emotes: the person in 3D, cropped to the part that a layer changes.</summary>
static class LookIcons
{
    const int Size = 192;

    public static IEnumerable<(string Path, Bitmap Icon)> All()
    {
        var catalog = DataNode.Load(Assets.FindFile("DataBase/Looks", ".yaml")!);
        var person = FigureModel.Load("Models/Figures/person")!.Build();
        var looks = LookCatalog.All().ToArray();
        // A missing look gives a null bitmap here and no exception, because Array.Find returns a
        // default tuple.
        Bitmap Find(string layer, string name) => Array.Find(looks, look => look.Layer == layer && look.Name == name).Bitmap;
        Bitmap Dye(Bitmap hair, string color) => hair.Map(pixel => LookCatalog.Tint(pixel, Rgba.Hex(color)));
        // These names must exist in Faces and HairTextures.
        var (skin, eyes, hair) = (Find("Skin", "fair"), Find("Eyes", "brown"), Dye(Find("Hair", "short"), "#9a6038"));
        // A new player chooses between two of these beside a figure with this color.
        var firstHairColor = catalog["HairColor"]!.Entries.First().Value["color"]!.Text;
        // A grey body makes trousers, shoes and cloaks stand out from the skin.
        var mannequin = Faces.Skin(Ramp.Around("#c9c6c4", 0.5f));

        // The last arm is for cloaks, seen from behind and brightened, but a new layer in the
        // catalog would land there too. Hats are drawn over hair, so that the icon shows what
        // sticks out.
        foreach (var (layer, name, look) in looks)
            yield return ($"{layer}/{name}", layer switch
            {
                "Skin" => Draw(person, "Head", -22, look, eyes),
                "Eyes" => Draw(person, "Head", -10, skin, look),
                "Hair" => Draw(person, "Head", -35, skin, eyes, Dye(look, firstHairColor)),
                "Hat" => Draw(person, "Head", -28, skin, eyes, hair, look),
                "Shirt" => Draw(person, "Body Arm Hand", -22, skin, look),
                "Pants" => Draw(person, "Leg Foot", -25, mannequin, look),
                "Gloves" => Draw(person, "RightHand", -40, skin, look),
                "Shoes" => Draw(person, "Foot", -40, mannequin, look),
                _ => Draw(person, "Body Arm Hand Leg", 200, mannequin, look.Map(pixel => pixel.Scaled(1.25f))),
            });
        foreach (var (name, values) in catalog["HairColor"]!.Entries)
            yield return ($"HairColor/{name}", Draw(person, "Head", -45, skin, eyes, Dye(Find("Hair", "bob"), values["color"]!.Text)));

        var dressed = LookCatalog.FirstLook();
        foreach (var layer in (string[])["Dance", "Emotion", "Gesture", "Joke"])
            foreach (var (name, _) in catalog[layer]!.Entries)
            {
                // Sampling a clip poses the figure, so each emote gets its own, and the shared
                // person keeps its stance.
                var dancer = person.Model.Build();
                var clip = Assets.Load<AnimationClip>($"Animations/emotes/{name}")!;
                // One moment, about a third into the clip, has to stand for the whole movement.
                clip.Sample(dancer, clip.Length * 0.34f);
                yield return ($"{layer}/{name}", new ModelView(Size, -30, 10).Draw(FigureSheets.GetPosedFaces(dancer), _ => dressed));
            }
    }

    /// <param name="bones">The endings of the names of the bones to draw, separated by spaces.</param>
    static Bitmap Draw(Figure person, string bones, float yaw, params Bitmap[] layers)
    {
        // The first layer is copied because skin and mannequin serve many icons. At least one
        // layer is needed.
        var texture = layers.Skip(1).Aggregate(layers[0].Copy(), (below, layer) => below.Draw(layer));
        // Each quad has four vertices, and the Z of the first one's UV holds its bone's index.
        // Matching the end of the name lets "Arm" find both arms, while "RightHand" finds one
        // hand.
        var faces = FigureSheets.GetPosedFaces(person).Where((_, quad) =>
            bones.Split(' ').Any(person.Bones[(int)person.Model.Mesh.Uvs[quad * 4].Z].SceneObject.Name.EndsWith));
        return new ModelView(Size, yaw, 14).Draw([.. faces], _ => texture);
    }
}
