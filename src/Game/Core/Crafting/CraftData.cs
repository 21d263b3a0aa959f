namespace Tamberlyn.Game;

/// <summary>A recipe. Defined in assets/DataBase/Recipes.</summary>
public sealed partial class CraftData : EngineObject
{
    public const int IngredientsPerSet = 2;

    /// <summary>One set of ingredients. An unused position holds null.</summary>
    public sealed class Input
    {
        public readonly BaseData?[] inputItems = new BaseData?[IngredientsPerSet];
        public readonly int[] inputCounts = new int[IngredientsPerSet];

        public Input(params ReadOnlySpan<(BaseData Data, int Count)> ingredients)
        {
            for (var i = 0; i < ingredients.Length; i++)
                (inputItems[i], inputCounts[i]) = ingredients[i];
        }

        public IEnumerable<(BaseData Data, int Count)> Ingredients =>
            inputItems.Zip(inputCounts).Where(static pair => pair.First is not null).Select(static pair => (pair.First!, pair.Second));
    }

    public BaseData? outputItem;
    public int outputCount = 1;
    public int enchantment;

    /// <summary>The player level it needs, in Survival worlds.</summary>
    public int levelCraft;
    public int expCraft;

    /// <summary>Alternatives, in order of preference. A craft consumes exactly one set.</summary>
    public Input[] inputs = [new()];

    public BaseData? GetOutput() => outputItem;
}
