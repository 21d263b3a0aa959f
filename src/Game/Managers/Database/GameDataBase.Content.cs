namespace Tamberlyn.Game;

public sealed partial class GameDataBase
{
    /// <summary>The highlight on the UI element that the tutorial points at.</summary>
    public Template? highlightPrefab;

    // Currencies, in the order gold, diamonds, keys. A reward is shown with the icon of the largest pack that does not exceed it.
    public List<CurrencyData> currencyList = [];
    public List<PurchaseProductData> goldPurchaseList = [];
    public List<PurchaseProductData> diamondPurchaseList = [];
    public List<PurchaseProductData> keysPurchaseList = [];

    /// <summary>The products shown in the lobby banner.</summary>
    public List<BaseGameProductData> imagePageViewDataList = [];

    // Appearance options. A saved appearance stores indices into these lists, so only append to them.
    public List<CharacterProductData> skinTextureList = [];
    public List<CharacterProductData> eyesTextureList = [];
    public List<CharacterProductData> hairTextureList = [];
    public List<CharacterProductData> hairColorsList = [];
    public List<CharacterProductData> hatTextureList = [];
    public List<CharacterProductData> shirtTextureList = [];
    public List<CharacterProductData> pantsTextureList = [];
    public List<CharacterProductData> glovesTextureList = [];
    public List<CharacterProductData> shoesTextureList = [];
    public List<CharacterProductData> cloakTextureList = [];

    public List<CharacterProductData> danceAnimationList = [];
    public List<CharacterProductData> emotionsAnimationList = [];
    public List<CharacterProductData> gesturesAnimationList = [];
    public List<CharacterProductData> jokesAnimationList = [];
    public List<CharacterProductData> soundList = [];

    /// <summary>A fully transparent texture, for items that have none.</summary>
    public Texture2D? alphaTexture;

    /// <summary>Texture for held blocks that have a custom mesh.</summary>
    public Texture2D? customMeshTexture;

    public Shader? entityFogShader;
    public Shader? entityShadowShader;
    public Shader? itemFogShader1stView;
    public Shader? itemShadowShader1stView;
    public Shader? itemShadowInternalShader1stView;
    public Shader? itemFogShader;
    public Shader? itemShadowShader;
    public Shader? itemShadowInternalShader;

    // Market products.
    public List<ItemProductData> resourcesItemDataList = [];
    public List<ItemProductData> equipmentItemDataList = [];
    public List<ItemProductData> otherItemDataList = [];
    public List<BuildingProductData> buildingsItemDataList = [];
    public List<WorldProductData> worldsItemDataList = [];

    /// <summary>The first pack is the fallback when another fails to load.</summary>
    public List<TextureProductData> textureProductDataList = [];
    public List<PetProductData> petsItemDataList = [];
    public List<AddonProductData> addonDataList = [];

    public AudioClip[] lobbySceneMusic = [];
    public AudioClip[] worldSceneMusic = [];
    public AudioClip[] forestAmbient = [];
    public AudioClip[] nightAmbient = [];
    public AudioClip[] underwaterAmbient = [];
    public AudioClip[] caveAmbient = [];

    public AudioClip? buttonClickSound;
    public AudioClip? buttonPurchaseSound;
    public AudioClip? buttonErrorSound;
    public AudioClip? buttonSuccessSound;
    public AudioClip? currencyGoldSound;
    public AudioClip? currencyDiamondSound;
    public AudioClip? currencyKeysSound;
    public AudioClip? chestRewardSound;
    public AudioClip? craftItemSound;
    public AudioClip? dropItemSound;

    // Played when a held item runs out of durability.
    public AudioClip? crashBoneItemSound;
    public AudioClip? crashIronItemSound;
    public AudioClip? crashWoodItemSound;

    public AudioClip[] talkSounds = [];

    public Sprite? mixedForestBiomeSprite;
    public Sprite? desertBiomeSprite;
    public Sprite? forestTundraBiomeSprite;
    public Sprite? jungleBiomeSprite;
    public Sprite? savannahBiomeSprite;
    public Sprite? steppeBiomeSprite;
    public Sprite? subtropicalForestBiomeSprite;
    public Sprite? taigaBiomeSprite;
    public Sprite? tropicalForestBiomeSprite;
    public Sprite? tundraBiomeSprite;
    public Sprite? oceanBiomeSprite;
    public Sprite? hellBiomeSprite;

    public List<SlotStart> startupInventory = [];

    /// <summary>Chat messages refer to these by index.</summary>
    public Sprite[] emojis = [];

    /// <summary>Words that are blocked in the chat.</summary>
    public LocalizationList forbiddenWords = new();
    public Icons icons = new();
    public AbstractPowerUp[] powerUps = [];

    /// <summary>Sprites that several screens share.</summary>
    public sealed class Icons
    {
        public Sprite? lockedIcon;
        public Sprite? blueButton;
        public Sprite? greenButton;
        public Sprite? greenButtonPressed;
        public Sprite? blueButtonPressed;
        public Sprite? fillWaterIcon;
        public Sprite? eatFoodIcon;
        public Sprite? drinkWaterIcon;
    }
}
